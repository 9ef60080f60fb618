import type { LabelPrinter } from '../../../../common/printing/label-printer';
import { momentFormat, userLocaleDate } from '../../../core/format/locale-dates';
import { fieldData, inSingleBytes, withCharacterSet } from '../field-data';

export type TextAlign = 'left' | 'center' | 'right' | 'normal';
export type FontSize = '14px' | '18px' | '24px';

/** How the label text looks on the screen, and so on the label. */
export interface TextAreaStyle {
  'text-align': TextAlign;
  'font-size': FontSize;
}

/** What somebody wants on a label. Each part can be left out. */
export interface CustomLabel extends TextAreaStyle {
  /** Local time as "yyyy-MM-ddTHH:mm". */
  date: string;
  largerDateTime: 'date' | 'time';
  includeDateTime: boolean;
  /** Null until somebody has chosen. */
  includePersonName: boolean | null;
  content: string;
}

/** All sizes and distances are in printer dots. */
const LINE = 30;
const LARGE = 24;
const SMALL = 20;
const TEXT_SIZES: Record<FontSize, number> = { '14px': 20, '18px': 30, '24px': 40 };
const JUSTIFICATION: Record<TextAlign, string> = {
  left: 'L',
  center: 'C',
  right: 'R',
  normal: 'L',
};

/** Stocks whose labels are two inches wide; the others have one. */
const WIDE_STOCKS = ['0', '2'];

/** The command that prints the label; null when nothing is to be on it. */
export function prepareLabel(
  label: CustomLabel,
  {
    printer,
    personName,
    locale,
  }: { printer: LabelPrinter; personName: string; locale: string | null },
): string | null {
  const { date, includeDateTime, includePersonName, content } = label;
  if (!date && !includePersonName && !content) return null;
  const nameTop = date ? (includeDateTime ? 2 * LINE : LINE) : 0;
  const contentTop = nameTop + (includePersonName ? LINE : 0);
  const lines = [
    '^XA',
    '^LS0',
    '^LT0',
    `^LH${printer.leftOffset ?? ''},${printer.topOffSet ?? ''}`,
    '^PR12',
    '^MD30',
    ...(date ? getDateTimeTemplatePart(label, locale) : []),
    ...(includePersonName ? getUserNameTemplatePart(personName, nameTop) : []),
    ...(content ? getContentTemplatePart(label, printer, contentTop) : []),
    '^XZ',
  ];
  return withCharacterSet(lines.join('\n'));
}

function getDateTimeTemplatePart(label: CustomLabel, locale: string | null): string[] {
  const { date, largerDateTime, includeDateTime } = label;
  const [dateSize, timeSize] = largerDateTime === 'date' ? [LARGE, SMALL] : [SMALL, LARGE];
  const dateText = inSingleBytes(userLocaleDate(locale, date));
  const lines = ['^FO0,0', font(dateSize), `^FD${dateText}`, '^FS'];
  if (includeDateTime) {
    lines.push(`^FO0,${LINE}`, font(timeSize), `^FD${timeOfDay(date, locale)}`, '^FS');
  }
  return lines;
}

function getUserNameTemplatePart(name: string, top: number): string[] {
  return [`^FO0,${top}`, font(SMALL), `^FH^FD${fieldData(name)}`, '^FS'];
}

function getContentTemplatePart(label: CustomLabel, printer: LabelPrinter, top: number): string[] {
  const width = WIDE_STOCKS.includes(printer.labelStock?.id ?? '') ? 360 : 180;
  const lines = label.content.split('\n').map((line) => fieldData(line));
  return [
    `^FB${width},100,3,${JUSTIFICATION[label['text-align']]},0`,
    font(TEXT_SIZES[label['font-size']]),
    `^FO0,${top}`,
    `^FH^FD${lines.join('\\&')}`,
    '^FS',
  ];
}

function font(size: number): string {
  return `^A0,${size},${size}`;
}

/** Morning and afternoon must be told apart, also where printers lack the letters for it. */
function timeOfDay(date: string, locale: string | null): string {
  const time = userLocaleDate(locale, date, 'hh:mm A');
  return time === inSingleBytes(time) ? time : momentFormat(date, 'hh:mm A');
}
