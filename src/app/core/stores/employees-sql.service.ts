import { inject, Injectable } from '@angular/core';
import { SqliteService } from '../database/sqlite.service';
import type { Id } from './local-ids';
import { type RecordOf, type RowOf, StoredTable, text } from './rows';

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
   * Replaces the staff of the outlet whose list it is, the first person's unless named. People lent to it stay
   * with their own outlet, whose other staff is left alone. Rejects with false when there is no list.
   */
  async importEmployees(
    people: readonly EmployeeRecord[] | null | undefined,
    companyId: Id = people?.[0]?.companyId as Id,
  ): Promise<string> {
    if (!Array.isArray(people) || !people.length) return Promise.reject(false);
    const lent = people.filter((person) => String(person.companyId) !== String(companyId));
    await this.sqlite.transaction(async (tx) => {
      await employees.delete(tx, { companyId });
      for (const { id, companyId } of lent) await employees.delete(tx, { id, companyId });
      await employees.insertMany(tx, people);
    });
    return 'Insert of employees in process!';
  }
}
