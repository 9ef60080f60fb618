import { inject, Injectable } from '@angular/core';
import type { Id } from '../../core/database/local-ids';
import { type RecordOf, type RowOf, StoredTable, text } from '../../core/database/rows';
import { SqliteService } from '../../core/database/sqlite.service';

const employees = new StoredTable('employees', {
  id: text(),
  companyId: text(),
  firstName: text(),
  lastName: text(),
  email: text(),
});
export type StoredEmployee = RowOf<typeof employees>;
type EmployeeRecord = RecordOf<typeof employees>;

/** The staff whose body temperature can be taken without a network. */
@Injectable({ providedIn: 'root' })
export class EmployeesSqlService {
  private readonly sqlite = inject(SqliteService);

  getEmployees(companyId: Id): Promise<StoredEmployee[]> {
    return employees.find(this.sqlite, { companyId });
  }

  /**
   * Replaces the staff of an outlet. When it is named, everybody in the list can be checked there, people lent
   * to it too, and the other outlets' staff is left alone. Otherwise it is the first person's outlet, and each
   * person is kept with their own. Rejects with false when there is no list.
   */
  async importEmployees(
    people: readonly EmployeeRecord[] | null | undefined,
    outletId?: Id,
  ): Promise<string> {
    if (!Array.isArray(people) || !people.length) return Promise.reject(false);
    const staff: EmployeeRecord[] =
      outletId === undefined
        ? people
        : people.map((person) => ({ ...person, companyId: outletId }));
    const [{ companyId }] = staff;
    const elsewhere = staff.filter((person) => String(person.companyId) !== String(companyId));
    await this.sqlite.transaction(async (tx) => {
      // "Clear Local Data" removes the table while the app runs.
      await employees.create(tx);
      await employees.delete(tx, { companyId });
      for (const { id, companyId } of elsewhere) await employees.delete(tx, { id, companyId });
      await employees.insertMany(tx, staff);
    });
    return 'Insert of employees in process!';
  }
}
