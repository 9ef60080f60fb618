/** Orders as people look for names: in any case. */
export function byName(a: Named, b: Named): number {
  return (a.name ?? '').localeCompare(b.name ?? '', undefined, { sensitivity: 'base' });
}

interface Named {
  name?: string | null;
}
