import type { NewEmployee } from '../../../../../common/employees/employee-records';
import { idAsReceived } from '../../../../../common/record-json';
import type { EntryForm } from './entry-form';

/** What the short form has about somebody. Its one rate belongs to its section. */
export function basicEmployee(form: EntryForm, companyId: string): NewEmployee {
  const { rate, ...entered } = form.record() as Partial<NewEmployee> & { rate: string };
  const rosterSectionId = idAsReceived(entered, 'rosterSectionId') as string;
  return { ...entered, companyId, payRates: [{ rosterSectionId, rate }] };
}
