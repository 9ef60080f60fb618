import { inject, Injectable, signal } from '@angular/core';
import { forgetWithPerson } from '../../../common/http/default-headers';
import { RosterSectionsService } from '../../../common/hrm/roster-sections.service';
import type { WorkedShift } from '../../../common/sales/sales-day-records';
import { EmployeeService } from '../employees/employee.service';

const LOADING = 'Loading';
const ERROR = 'Error';

/** Who worked a shift, and in which section. Each name is read once; one that failed again when it is next asked for. */
@Injectable({ providedIn: 'root' })
export class ShiftNames {
  private readonly employees = inject(EmployeeService);
  private readonly sections = inject(RosterSectionsService);

  private readonly employeeMap = new NameMap(async (id) => {
    const employee = (await this.employees.getEmployee(id).$promise) as EmployeeName;
    return `${employee.firstName ?? ''} ${employee.lastName ?? ''}`.trim();
  });
  private readonly sectionMap = new NameMap(
    async (id) => (await this.sections.getSection(id))?.description,
  );

  constructor() {
    forgetWithPerson(() => {
      this.employeeMap.clear();
      this.sectionMap.clear();
    });
  }

  /** Reads the names that are not known yet. */
  load(shifts: readonly WorkedShift[]): void {
    for (const { personId, rosterSectionId } of shifts) {
      this.employeeMap.load(personId);
      if (rosterSectionId) this.sectionMap.load(rosterSectionId);
    }
  }

  getEmployeeName(personId: string): string {
    return this.employeeMap.get(personId);
  }

  /** Empty for a shift without a section. */
  getSectionName(sectionId: string | null | undefined): string {
    return sectionId ? this.sectionMap.get(sectionId) : '';
  }
}

interface EmployeeName {
  firstName?: string | null;
  lastName?: string | null;
}

class NameMap {
  private readonly names = signal<ReadonlyMap<string, string>>(new Map());
  /** An answer from before the names were cleared is dropped. */
  private generation = 0;

  constructor(private readonly read: (id: string) => Promise<string | undefined>) {}

  get(id: string): string {
    return this.names().get(id) ?? LOADING;
  }

  load(id: string): void {
    const known = this.names().get(id);
    if (known !== undefined && known !== ERROR) return;
    this.set(id, LOADING);
    const { generation } = this;
    void this.read(id)
      .catch(() => undefined)
      .then((name) => {
        if (generation === this.generation) this.set(id, name || ERROR);
      });
  }

  clear(): void {
    this.generation++;
    this.names.set(new Map());
  }

  private set(id: string, name: string): void {
    this.names.update((names) => new Map(names).set(id, name));
  }
}
