/** Plugins hand over bytes in this form. Line breaks in the text do no harm. */
export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
}
