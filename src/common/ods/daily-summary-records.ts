type Amount = number | null;

/**
 * An outlet's finished day. Fields that end in "Percent" are fractions of 1, `cos1` to `cos3` the cost of the first
 * three posting groups.
 */
export interface DailySummary {
  id?: string | null;
  /** "yyyy-MM-dd" */
  businessDate?: string;
  /** When the service reckoned it. */
  updateTime?: number | string | null;

  salesGrossTotal?: Amount;
  salesNetTotal?: Amount;
  salesTaxTotal?: Amount;
  /** This year's net sales less last year's. */
  salesVarianceLyAmount?: Amount;
  salesVarianceLyPercent?: Amount;
  salesIndexLyPercent?: Amount;

  modificationDiscounts?: Amount;
  modificationComps?: Amount;
  modificationPromos?: Amount;
  modificationVoids?: Amount;
  modificationVoidsQuantity?: Amount;
  modificationRefunds?: Amount;
  modificationRefundsQuantity?: Amount;

  cos1Total?: Amount;
  cos1Percent?: Amount;
  cos2Total?: Amount;
  cos2Percent?: Amount;
  cos3Total?: Amount;
  cos3Percent?: Amount;
  cosOtherTotal?: Amount;
  cosOtherPercent?: Amount;
  cosTotal?: Amount;
  cosPercent?: Amount;

  profitGrossTotal?: Amount;
  profitGrossPercent?: Amount;
  profitOperatingTotal?: Amount;
  profitOperatingPercent?: Amount;

  labourWageTotal?: Amount;
  labourWageTotalHourly?: Amount;
  labourWageTotalSalaried?: Amount;

  staffMealsValue?: Amount;
  staffMealsQuantity?: Amount;
  staffMealsPercent?: Amount;
  wasteTotal?: Amount;
  wastePercent?: Amount;
  stockMissingTotal?: Amount;
  stockMissingPercent?: Amount;
  cardProcessingCharge?: Amount;
  fixedOverheads?: Amount;

  cashVariance?: Amount;
  systemNote?: string | null;

  timingFirstClockTime?: string | null;
  timingFirstClockName?: string | null;
  timingFirstTransactionTime?: string | null;
  timingFirstTransactionName?: string | null;
  timingLastTransactionTime?: string | null;
  timingLastTransactionName?: string | null;
  timingLastClockTime?: string | null;
  timingLastClockName?: string | null;
}

export interface Regeneration {
  success?: boolean;
  /** Why it was refused. */
  message?: string | null;
}
