interface Named {
  firstName?: string | null;
  lastName?: string | null;
}

/** The first and the last name of a person, or the one that there is. */
export function fullName(person: Named | null | undefined): string {
  return [person?.firstName, person?.lastName].filter(Boolean).join(' ');
}
