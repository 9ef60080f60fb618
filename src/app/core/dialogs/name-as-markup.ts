/** Devices and people choose the names, and the messages that hold them in bold are markup. */
export function nameAsMarkup(name: string | null | undefined): string {
  const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };
  return (name ?? '').replace(/[&<>]/g, (character) => entities[character]);
}
