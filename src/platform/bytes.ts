/** One byte for each character, its code. */
export function toBytes(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(text, (character) => character.charCodeAt(0));
}

/** Phone plugins hand over bytes in this form. Line breaks in the text do no harm. */
export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  return toBytes(atob(text));
}
