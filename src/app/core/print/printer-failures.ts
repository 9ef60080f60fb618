/** What the log keeps of a failure. */
export function asJson(reason: unknown): string {
  return JSON.stringify(reason instanceof Error ? { message: reason.message } : reason) ?? '';
}

/** Devices and people choose the names, and the messages that hold them are markup. */
export function nameAsMarkup(name: string | null | undefined): string {
  const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };
  return (name ?? '').replace(/[&<>]/g, (character) => entities[character]);
}
