const SCHEMES = new Set(['http:', 'https:', 'mailto:', 'tel:']);

/** The address when another program may be handed it; null for scripts, files and what is no full address. */
export function outsideAddress(address: string): URL | null {
  try {
    const url = new URL(address);
    return SCHEMES.has(url.protocol) ? url : null;
  } catch {
    return null;
  }
}
