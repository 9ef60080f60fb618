/** Where the service holds somebody's photo. A new time makes it a new address, for the photo may have changed. */
export function photoPath(personId: string, time: number): string {
  return `hrm/employees/avatar/${encodeURIComponent(personId)}?v=${time}`;
}

/** What all addresses of one person's photo have in common. */
export function withoutTime(address: string): string {
  return address.replace(/\?v=\d+$/, '');
}
