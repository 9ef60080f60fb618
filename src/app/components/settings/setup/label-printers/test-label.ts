/*
 * Builds a test label in ZPL: the offsets set the label home, and four texts are placed relative
 * to it.
 */
import type { LabelPrinter } from '../../../../../common/printing/label-printer';

/** A label that shows where the printer's offsets put the text. */
export function testLabel(printer: LabelPrinter, version: string, date: string): string {
  // A missing offset leaves its place in ^LH empty instead of printing "undefined".
  const { leftOffset = '', topOffSet = '' } = printer;
  return [
    '^XA',
    '^LS0',
    '^LT0',
    `^LH${leftOffset},${topOffSet}`,
    ...line(0, '32,30', 'Test Label'),
    ...line(45, '20,18', 'App Name: Quorvane'),
    ...line(70, '20,18', `App Version: ${version}`),
    ...line(95, '20,18', `Date: ${date}`),
    '^XZ',
  ].join('\n');
}

/**
 * With a top offset of 40, the text at 45 begins 85 dots down.
 */
function line(top: number, size: string, text: string): string[] {
  return [`^FO0,${top}`, `^A0,${size}`, `^FD${text}`, '^FS'];
}
