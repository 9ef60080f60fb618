import type { EmployeeRecord } from '../../../common/employees/employee-records';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { recordsToJson } from '../../../common/record-json';
import { momentFormat, userLocaleDate } from '../../core/format/locale-dates';
import { fieldData, inSingleBytes, withCharacterSet } from './field-data';

/** One label: what it is about, when it was made and until when the food is good. */
export interface Label {
  description: string | null | undefined;
  code: string | null | undefined;
  category?: string | null;
  /** The product, or the line of a plan: what placeholders such as `{{product.stockUnit.description}}` reach. */
  product: object;
  printedAt: number;
  expiresAt: number;
  /** 0 for none. */
  batchNumber: number;
  /** Null for a single label. */
  labelNumber: number | null;
}

/** What all labels of one print have in common. */
export interface LabelOrigin {
  printer: LabelPrinter;
  employee: EmployeeRecord | null;
  locale: string | null;
}

/** The command that prints the label. */
export function labelText(template: string, label: Label, origin: LabelOrigin): string {
  const { labelNumber, batchNumber } = label;
  let text = filledTemplate(template, labelValues(label, origin));
  if (labelNumber) text = text.replace('#labelNr', String(labelNumber));
  if (batchNumber) text = text.replace('#batchNr', String(batchNumber));
  return withCharacterSet(text);
}

/** The numbers of so many labels. A single one, for a count of 0, has none. */
export function labelNumbers(count: number): (number | null)[] {
  if (!(count > 0)) return [null];
  return Array.from({ length: Math.ceil(count) }, (_, place) => place + 1);
}

function labelValues(label: Label, origin: LabelOrigin): Record<string, unknown> {
  const { printer, employee, locale } = origin;
  const date = (value: number, pattern?: string) => userLocaleDate(locale, value, pattern);
  return {
    productDescription: label.description,
    productDescription_CAPITALIZED: label.description?.toUpperCase(),
    productCode: label.code,
    productCategory: label.category,
    leftOffset: orElse(printer.leftOffset, 130),
    topOffset: orElse(printer.topOffSet, 50),
    userName: employee?.['username'],
    managerName: employee ? `${employee.firstName ?? ''} ${employee.lastName ?? ''}` : '',
    createDate: date(label.printedAt),
    createDateTime: date(label.printedAt, 'L LT'),
    expiresDate: date(label.expiresAt),
    expiresDateTime: date(label.expiresAt, 'L LT'),
    expiresDayName: momentFormat(label.expiresAt, 'dddd'),
    shelfLife: '',
    batchNumber: label.batchNumber || false,
    labelNr: label.labelNumber || false,
    product: label.product,
    employee,
  };
}

/** Forms that were saved empty leave an empty text in a number's place. */
function orElse(offset: unknown, otherwise: number): unknown {
  return offset === undefined || offset === null || offset === '' ? otherwise : offset;
}

/** These stand around a value until its field is known; neither is a character that a printer gets. */
const BEGIN = '\ue000';
const END = '\ue001';
const VALUE = /\ue000([^\ue001]*)\ue001/g;
const COMMAND = /[\^~](?:\ue000[^\ue001]*\ue001|[^~^])*/g;

/** Values stay text, whatever they hold. */
export function filledTemplate(template: string, values: Record<string, unknown>): string {
  const filled = inSingleBytes(template).replace(/\{\{([^]*?)\}\}/g, (_, content: string) => {
    // eslint-disable-next-line no-control-regex -- a line end could begin a command as well
    const text = inSingleBytes(valueText(content.trim(), values)).replace(/[\x00-\x1f]/g, ' ');
    return BEGIN + text + END;
  });
  /** The character that the present field names behind "^FH". */
  let indicator: string | null = null;
  const fields = filled.replace(COMMAND, (command) => {
    const name = command.slice(0, 3).toUpperCase();
    if (name === '^FH') indicator = command.slice(3).trim()[0] ?? '_';
    if (name === '^FS') indicator = null;
    return name === '^FD' || name === '^FV' ? withFieldData(command, indicator) : command;
  });
  // Outside the data of a field there is no way to write these.
  return fields.replace(VALUE, (_, value: string) => value.replace(/[\^~]/g, ''));
}

function withFieldData(command: string, indicator: string | null): string {
  if (indicator) return command.replace(VALUE, (_, value: string) => fieldData(value, indicator));
  const [start, data] = [command.slice(0, 3), command.slice(3)];
  const plain = data.replace(VALUE, '$1');
  return /[\^~]/.test(plain) ? `^FH${start}${fieldData(plain)}` : start + plain;
}

function valueText(name: string, values: Record<string, unknown>): string {
  if (!/^\w+$|^(product|employee)(\.\w+)+$/.test(name)) return '';
  let value: unknown = values;
  for (const field of name.split('.')) {
    const isReachable = typeof value === 'object' && value !== null && Object.hasOwn(value, field);
    if (!isReachable) return '';
    value = (value as Record<string, unknown>)[field];
  }
  if (value === undefined || value === null) return '';
  if (typeof value === 'object') return recordsToJson(value);
  if (typeof value !== 'number') return String(value);
  return value.toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 });
}
