/** Orders as people look for names: in any case. */
export function byName(a: { name: string | null }, b: { name: string | null }): number {
  return (a.name ?? '').localeCompare(b.name ?? '', undefined, { sensitivity: 'base' });
}
