import type { EposEmployee, UnmatchedEpos } from '../../../../../common/cash/checkout-records';
import { fullName } from '../../../../core/format/full-name';
import { inOrderOf } from '../../../../core/format/in-order-of';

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
    .toSorted((a, b) => byFirstName(a, b) || byLastName(a, b))
    .map((employee) => ({
      id: employee.id,
      display: fullName(employee),
      status,
      employee,
    }));
}

const byFirstName = inOrderOf(({ firstName }: EposEmployee) => firstName);
const byLastName = inOrderOf(({ lastName }: EposEmployee) => lastName);
