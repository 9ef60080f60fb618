/*
 * Decides whether a document is fit to be sent and words the popups that say why not. The checks
 * keep no state: they take a header, a line or a type with the settings and return a popup, a yes
 * or no, or a type id. The header check works on partner totals as typed text and compares them
 * with the document's own totals after both are formatted to cents.
 */
import type { PurchasingConfiguration } from '../../../../../../common/transactions/supplier-documents.service';
import { TRANSACTION_TYPE } from '../../../../../../common/transactions/transaction-records';
import { numberIn } from '../../../../../core/database/rows';
import type { PopupOptions } from '../../../../../core/dialogs/dialogs';
import { exact, moneyIn } from '../../../../../core/format/amounts';
import type { DocumentHeader, DocumentLine } from '../document-records';
import type { DocumentType } from '../document-types';

type PartnerTotals = Pick<
  DocumentHeader,
  'partnerNetTransactionTotal' | 'partnerTaxTransactionTotal'
>;

/**
 * Either direction is enough. An absent quantity counts as zero, and zero or a negative number
 * does not count as booked.
 */
export function isBooked({ quantityIn, quantityOut }: DocumentLine): boolean {
  return (quantityIn ?? 0) > 0 || (quantityOut ?? 0) > 0;
}

/** Why the header cannot be sent as it is filled in; null when it can. */
export function headerProblem(
  header: PartnerTotals & Pick<DocumentHeader, 'yourRef' | 'netTotal' | 'taxTotal'>,
  type: DocumentType,
  rules: { requireYourRef: boolean; config: PurchasingConfiguration },
): PopupOptions | null {
  // Stands before the test of the reference, so a transfer passes even with an empty reference and
  // unreadable totals.
  if (type.isTransfer) return null;
  if (rules.requireYourRef && !header.yourRef) return MISSING_FIELDS;
  if (!type.hasPartnerTotals) return null;
  const mustMatch = !!rules.config.purchasingEnforcePartnerNetGrossMatch;
  const typed = [header.partnerNetTransactionTotal, header.partnerTaxTransactionTotal];
  // Where totals must match, both fields have to be filled in, and a typed "0" counts as filled.
  // Elsewhere a blank field goes on to the next step.
  if (mustMatch && typed.some((text) => !text.trim())) return MISSING_FIELDS;

  // Only null turns into zero here. NaN passes through the ?? and marks an unreadable entry for
  // the test below.
  const totals = typed.map((text) => moneyIn(text) ?? 0);
  const partnerTotal = amountText(totals[0] + totals[1]);
  // Comparing the formatted text ignores differences below a cent: 100 + 20.004 becomes "120.00"
  // and equals a partner total of 120, while 100 + 20.01 becomes "120.01" and does not.
  const documentTotal = amountText((header.netTotal ?? 0) + (header.taxTotal ?? 0));
  // Where totals need not match, only an unreadable entry is wrong, so a net of 90 against 100
  // passes. Where they must, an unreadable entry fails as well, because its wording differs from
  // any formatted amount.
  const isWrong = mustMatch ? partnerTotal !== documentTotal : totals.some(Number.isNaN);
  return isWrong ? invalidPartnerTotal(partnerTotal, documentTotal) : null;
}

/** Returns are approved elsewhere, and other documents need it not. */
export function canBeApproved({ id }: DocumentType, config: PurchasingConfiguration): boolean {
  // A setting that is absent counts as no permission.
  if (id === TRANSACTION_TYPE.delivery) return !!config.purchasingCanApproveDelivery;
  return id === TRANSACTION_TYPE.transferOut && !!config.purchasingCanApproveTransferOut;
}

/** Where references are required, a delivery must meet the rules of the invoice that it becomes. */
export function typeIdForChecking({ isTransfer }: DocumentType): string | undefined {
  return isTransfer ? undefined : TRANSACTION_TYPE.invoice;
}

/** Of a delivery whose temperatures count: something that must be measured has not been, or is still to be checked. */
export function lacksTemperature(line: DocumentLine): boolean {
  const { deliveryTemperatureLimitId: limitId, haccpTemperatureCheck: check } = line;
  // A line without a limit id never counts as lacking. With one, a temperature that was entered is
  // still not enough while the line is marked "open".
  return !!limitId && (numberIn(check?.temperature) === null || line.tempCompliant === 'open');
}

/** With two decimals, and commas between thousands. */
function amountText(amount: number): string {
  // Handled first, so that the popup reads as words and not as "NaN". Other amounts come out like
  // 1234.5 as "1,234.50".
  if (Number.isNaN(amount)) return 'invalid partner gross';
  return exact(amount).toLocaleString('en-US', {
    minimumFractionDigits: 2,
    maximumFractionDigits: 2,
  });
}

export function invalidQuantity({ lineItemDescription: name }: DocumentLine): PopupOptions {
  return {
    title: 'Invalid Fields',
    text: `Please check the quantity of ${name}.\n\nInputs must be valid numerical values (e.g., 10, 3.5).`,
  };
}

function invalidPartnerTotal(partnerTotal: string, documentTotal: string): PopupOptions {
  return {
    title: 'Invalid Partner Total',
    text: `Partner total (partner net + tax) of ${partnerTotal} does not match the current transaction total of ${documentTotal}.\n\nPlease fix before continuing.`,
  };
}

export const NO_QUANTITIES: PopupOptions = {
  icon: 'alert',
  title: 'Warning',
  text: 'There are no quantities entered for any products!',
};
export const TEMPERATURES_MISSING: PopupOptions = {
  icon: 'alert',
  title: 'Action Required',
  text: 'Please enter the temperature on products that requires HACCP temp checks before saving delivery.',
};
/**
 * Used both for a missing reference and for blank partner totals.
 */
const MISSING_FIELDS: PopupOptions = {
  title: 'Missing Fields',
  text: 'Please enter all required (*) fields.',
};
