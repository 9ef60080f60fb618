import type {
  ProductSize,
  ProductUnit,
} from '../../../../../common/transactions/supplier-documents.service';
import { amountIn, exact } from '../../../../core/format/amounts';
import type { DocumentLine } from './document-records';

/** A size that is put together by hand. Both numbers stand as they were typed. */
export interface CustomSize {
  caseSize: string;
  packSize: string;
  unit: ProductUnit | null;
}

export type LineSize = Pick<
  DocumentLine,
  'stockUnitsPerTransactionUnit' | 'transactionUnitDescription' | 'transactionUnitId'
>;

const EMPTY: CustomSize = { caseSize: '', packSize: '', unit: null };
// "12x1xKg" or "10xKg"; the unit may have an "x" of its own, but does not begin with another number.
const SIZE_TEXT = /^(?:([\d.]+)\s*x\s*)?([\d.]+)\s*x\s*(?![\d.]+\s*x)(.+)$/;

/** The text by which a line knows its size: "12x1xKg". */
export function sizeText({ caseSize, packSize, stockUnitDescription }: ProductSize): string {
  if (!packSize || !stockUnitDescription) return '';
  return [caseSize, packSize, stockUnitDescription].filter(Boolean).join('x');
}

/** Reads the size of a line back that is none of those on offer; null for a text that tells no size, such as "Box". */
export function customSize(text: string, units: readonly ProductUnit[]): CustomSize | null {
  if (!/x/.test(text) || !/\d/.test(text)) return null;
  const [, caseSize = '1', packSize, unitText] = SIZE_TEXT.exec(text.trim()) ?? [];
  if (!packSize) return EMPTY;
  const name = unitText.toUpperCase();
  const unit = units.findLast(({ description }) => description?.toUpperCase() === name) ?? null;
  return { caseSize, packSize, unit };
}

/** What a line takes over from its size; null when the size is not complete. */
export function lineSize(size: ProductSize): LineSize | null {
  const stockUnits = exact((size.caseSize ?? 0) * (size.packSize ?? 0));
  const text = sizeText(size);
  if (!stockUnits || !text || !size.stockUnitId) return null;
  return {
    stockUnitsPerTransactionUnit: stockUnits,
    transactionUnitDescription: text,
    transactionUnitId: size.stockUnitId,
  };
}

/** As the service lists sizes. */
export function productSize({ caseSize, packSize, unit }: CustomSize): ProductSize {
  return {
    caseSize: amountIn(caseSize),
    packSize: amountIn(packSize),
    stockUnitId: unit?.id ?? '',
    stockUnitDescription: unit?.description ?? '',
  };
}
