import type { EposEmployee, UnmatchedEpos } from '../../../../../common/cash/checkout-records';
import { fullName } from '../../../../core/format/full-name';

/** What can be said of an id of the tills: whose it is, or that nobody knows. */
export interface MatchingChoice {
  id: string;
  display: string;
  /** Stands beside the choice once it is taken. */
  status: string;
  employee?: EposEmployee;
}

/** An employee who has an id already can be chosen too. */
export function matchingChoices(unmatched: UnmatchedEpos): MatchingChoice[] {
  return [
    { id: '', display: 'Select Employee', status: '' },
    { id: 'unknown', display: 'Employee Not Found', status: '' },
    ...choicesOf(unmatched.employeesNoEposId, '(Not Linked)'),
    ...choicesOf(unmatched.employeesWithEposId, '(Already Linked)'),
  ];
}

function choicesOf(
  employees: readonly EposEmployee[] | null | undefined,
  status: string,
): MatchingChoice[] {
  return (employees ?? [])
    .toSorted((a, b) => compare(a.firstName, b.firstName) || compare(a.lastName, b.lastName))
    .map((employee) => ({
      id: employee.id,
      display: fullName(employee),
      status,
      employee,
    }));
}

function compare(a: string | null | undefined, b: string | null | undefined): number {
  return (a ?? '').localeCompare(b ?? '', undefined, { sensitivity: 'base' });
}
