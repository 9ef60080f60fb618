/** Orders as people look for names: in any case. */
export function byName(a: Named, b: Named): number {
  return (a.name ?? '').localeCompare(b.name ?? '', undefined, { sensitivity: 'base' });
}

interface Named {
  name?: string | null;
}

/** The same for records that have a description in place of a name. */
export function byDescription(a: Described, b: Described): number {
  return byName({ name: a.description }, { name: b.description });
}

interface Described {
  description?: string | null;
}
