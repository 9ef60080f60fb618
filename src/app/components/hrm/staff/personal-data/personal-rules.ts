/** What is wrong with a PIN; nobody needs one. */
export function pinFault(pin: string | null | undefined): string | null {
  if (!pin) return null;
  if (!/^[0-9]+$/.test(pin)) return 'PIN Code entry can only contain numbers!';
  return pin.length === 4 ? null : 'PIN Code must be 4 digit number!';
}

/** Addresses elsewhere break this rule, and are saved all the same. */
export function zipCodeFault(text: string): string | null {
  return /^\d{5}(-\d{4})?$/.test(text) ? null : 'Not a US zip code';
}
