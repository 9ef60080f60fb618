/** A member of staff; fields that the app does not know are kept. */
export interface EmployeeRecord {
  id: string;
  firstName: string;
  lastName: string;
  companyId: string;
  email?: string | null;
  /** "1003001" salaried, "1003002" hourly. */
  payType?: { code: string; [field: string]: unknown } | null;
  /** What the person may do in the service grows with it. */
  securityLevelId?: string | null;
  [field: string]: unknown;
}

/** As the staff list of an outlet names somebody. */
export interface StaffListRecord extends EmployeeRecord {
  /** "NULL" stands for no number too. */
  mobile?: string | null;
  avatarURL?: string | null;
  /** The last day of somebody whose employment ends. */
  endDate?: string | null;
  statuses?: { leaving?: boolean; loanedIn?: boolean; [status: string]: unknown } | null;
}

/** Everything that is kept about somebody; only their managers read it. */
export interface PersonRecord extends StaffListRecord {
  middleName?: string | null;
  knownAs?: string | null;
  address1?: string | null;
  address2?: string | null;
  address3?: string | null;
  address4?: string | null;
  address5?: string | null;
  phone?: string | null;
  /** Four digits. Where it is missing, `serverNumber` has it. */
  pin?: string | null;
  serverNumber?: string | null;
  staffNumber?: string | null;

  bankAccountName?: string | null;
  bankAccountNumber?: string | null;
  bankBIC?: string | null;
  bankName?: string | null;
  bankAddress1?: string | null;
  bankAddress2?: string | null;
  bankAddress3?: string | null;
  bankAddress4?: string | null;
  bankPhone?: string | null;

  /** The emergency contact. */
  kinName?: string | null;
  kin_phone?: string | null;
  kinAddress1?: string | null;
  kinAddress2?: string | null;
  kinAddress3?: string | null;
  kinAddress4?: string | null;

  reasonForLeaving?: string | null;
  managersComments?: string | null;
}

/** Somebody of an outlet as its administrators know them; fields that the app does not know go back as they came. */
export interface OutletUser {
  id: string;
  firstName?: string | null;
  lastName?: string | null;
  email?: string | null;
  [field: string]: unknown;
}

/** A choice that is stored by its code, such as a title. */
export interface CodedOption {
  code: string;
  name: string;
}

/** A choice that is stored by its id, such as a pay type. */
export interface EmploymentOption extends CodedOption {
  id: string;
}

export interface Country {
  id: string;
  name: string;
}

/**
 * What is entered about somebody new. A field that was never filled in is absent, an emptied text is "", a cleared
 * date null. Dates are epoch milliseconds of the day's local midnight.
 */
export interface NewEmployee {
  companyId: string;
  /** The codes of the chosen title and gender. */
  titleId?: string;
  sexId?: string;
  firstName?: string;
  lastName?: string;
  knownAs?: string;
  birthDate?: number | null;
  emailAddress?: string;
  phone?: string;
  mobile?: string;
  address1?: string;
  address2?: string;
  address3?: string;
  address5?: string;
  countryId?: string;

  emergencyContactName?: string;
  emergencyContactPhone?: string;
  emergencyContactAddress1?: string;
  emergencyContactAddress2?: string;
  /** The name of the country. */
  emergencyContactAddress4?: string;
  medicalCondition?: string;

  bankAccountName?: string;
  bankAccountNumber?: string;
  bankAccountSortCode?: string;
  bankAccountBIC?: string;
  /** Spelled as the service does. */
  bankAccounIBAN?: string;
  bankName?: string;
  bankAddress1?: string;
  bankAddress2?: string;
  bankAddress3?: string;
  bankPhone?: string;

  staffNumber?: string;
  payTypeId?: string;
  employmentTypeId?: string;
  departmentId?: string;
  rosterSectionId?: string;
  jobId?: string;
  payMethodId?: string;
  payFrequencyId?: string;
  rosterBreakRuleId?: string;
  startDate?: number | null;
  taxFileNumber?: string;
  p45Received?: boolean;
  form12A?: boolean;
  welfareNotified?: boolean;

  /** Each rate as it was typed. */
  payRates?: { rosterSectionId: string; rate: string }[];
  visa?: NewEmployeeVisa;
}

export interface NewEmployeeVisa {
  visaTypeId?: string;
  eligibilityProofId?: string;
  reference?: string;
  startDate?: number | null;
  endDate?: number | null;
  notes?: string;
}

/** What somebody is paid in a section from a day on. */
export interface PayRate {
  rosterSectionId: string;
  rate: number;
  /** Year, month (1 to 12), day. */
  effectiveDate: readonly number[];
}

/** Its ids go as numbers where the service knows them as such. */
export interface NewPayRate {
  personId: string | number;
  companyId: string | number;
  rosterSectionId: string | number;
  rate: number;
  /** "yyyy-MM-dd" */
  effectiveDate: string;
}

export interface TerminationRequest {
  employeeId: string;
  /** "yyyy-MM-dd" */
  endDate: string;
  reasonForLeaving?: string | null;
  managersComments?: string | null;
}
