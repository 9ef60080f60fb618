/** The items by the value of one of their fields, each group in the order of the list. */
export function groupBy<T>(
  list: readonly T[] | null | undefined,
  field: (keyof T & string) | null | undefined,
): Record<string, T[]> | undefined {
  if (!list || !field) return undefined;
  const groups = new Map<string, T[]>();
  for (const item of list) {
    const name = String(item[field]);
    const group = groups.get(name);
    if (group) group.push(item);
    else groups.set(name, [item]);
  }
  return Object.fromEntries(groups);
}
