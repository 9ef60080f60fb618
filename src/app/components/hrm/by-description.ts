/** For lists to choose from: in the order of their names, whatever the case. */
export function byDescription(a: { description: string }, b: { description: string }): number {
  return a.description.localeCompare(b.description, undefined, { sensitivity: 'base' });
}
