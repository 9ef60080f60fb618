const ADDRESS = /^[a-z0-9._%+-]+@[a-z0-9.-]+\.[a-z]{2,}$/i;

/** Whether a text can be somebody's address. One that is missing can't. */
export function isEmailAddress(text: string | null | undefined): boolean {
  return ADDRESS.test(text ?? '');
}
