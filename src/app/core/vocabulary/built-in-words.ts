/** The words of a corporate, by upper-case key. */
export type Vocabulary = Readonly<Record<string, string>>;

/**
 * The fallback for any locale other than American English. Two keys may share a word, as `STOCK`
 * and `INVENTORY` do here, while American English has its own word for both.
 */
export const ukWords: Vocabulary = {
  HACCP: 'HACCP',
  MORVIX: 'HACCP',
  BEFORET: 'Before Trading',
  STOCK: 'Stock',
  INVENTORY: 'Stock',
  LABOUR: 'Labour',
  WAGE: 'Wage',
  WAGES: 'Wages',
  PACESETTER: 'Pacesetter',
  PACE: 'Pace',
  ROSTER: 'Roster',
  ROSTERED: 'Rostered',
  STOCK_TAKE: 'Stock Take',
  VOUCHER: 'Voucher',
  LODGEMENT: 'Bank Lodgement',
  SUPPLIER: 'Supplier',
  OUTLET: 'Outlet',
  HOLIDAY: 'Holiday',
  CHEQUE: 'Cheque',
  CASH_NOTES: 'Notes',
  CASH_BAGS: 'Bags',
  TRADING: 'Trading',
  DUTY: 'Duty',
  PRSI_NUMBER: 'National Insurance Number',
};

/**
 * Also the base of `corporateWords`, so a change here shows there too, except for `HACCP`,
 * `MORVIX` and `OUTLET`. A key missing from a list is shown as readable text made from the key
 * itself, such as 'Stock Take' for `STOCK_TAKE`.
 */
export const usWords: Vocabulary = {
  HACCP: 'HACCP',
  MORVIX: 'HACCP',
  BEFORET: 'Before Opening',
  STOCK: 'Inventory',
  INVENTORY: 'Inventory',
  LABOUR: 'Labor',
  WAGE: 'Labor',
  WAGES: 'Labor',
  PACESETTER: 'Target',
  PACE: 'Target',
  ROSTER: 'Schedule',
  ROSTERED: 'Scheduled',
  STOCK_TAKE: 'Inventory Count',
  VOUCHER: 'Coupon',
  LODGEMENT: 'Bank Deposit',
  SUPPLIER: 'Vendor',
  OUTLET: 'Location',
  HOLIDAY: 'Vacation',
  CHEQUE: 'Check',
  CASH_NOTES: 'Bills',
  CASH_BAGS: 'Rolls',
  TRADING: 'Opening',
  DUTY: 'Position',
  PRSI_NUMBER: 'National Security Number',
};

/** For the one corporate that the deployment names. */
export const corporateWords: Vocabulary = {
  ...usWords,
  HACCP: 'Morvix',
  MORVIX: 'Morvix',
  OUTLET: 'Cafe',
};
