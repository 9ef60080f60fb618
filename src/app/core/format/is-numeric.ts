/** A number, or a text that reads as one: "12." is numeric, so that a quantity can be typed through its decimal point. */
export function IsNumeric(input: unknown): input is number | string {
  if (typeof input === 'number') return !isNaN(input);
  return typeof input === 'string' && input.trim() !== '' && !isNaN(Number(input));
}
