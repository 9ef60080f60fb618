import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { forgetWithPerson } from '../../../common/http/default-headers';
import { RosterSectionsService } from '../../../common/hrm/roster-sections.service';
import type { WorkedShift } from '../../../common/sales/sales-day-records';
import { EmployeeService } from '../employees/employee.service';
import { fullName } from '../../core/format/full-name';

const LOADING = 'Loading';
const ERROR = 'Error';

/** So many names are read at a time: hundreds of requests would hold up all others. */
const AT_ONCE = 6;

/** Who worked a shift, and in which section. Each name is read once; one that failed again when it is next asked for. */
@Injectable({ providedIn: 'root' })
export class ShiftNames {
  private readonly employees = inject(EmployeeService);
  private readonly sections = inject(RosterSectionsService);

  private readonly employeeMap = new NameMap(async (id) => {
    return fullName((await this.employees.getEmployee(id).$promise) as EmployeeName);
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
    this.employeeMap.load(shifts.map(({ personId }) => personId));
    this.sectionMap.load(shifts.flatMap(({ rosterSectionId }) => rosterSectionId || []));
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
  /** Each in a signal of its own: a new name leaves the others as they are. Null until it is asked for. */
  private readonly names = new Map<string, WritableSignal<string | null>>();
  private readonly waiting: string[] = [];
  private readers = 0;

  constructor(private readonly read: (id: string) => Promise<string | undefined>) {}

  get(id: string): string {
    return this.nameOf(id)() ?? LOADING;
  }

  load(ids: readonly string[]): void {
    for (const id of ids) {
      const name = this.nameOf(id);
      if (name() !== null && name() !== ERROR) continue;
      name.set(LOADING);
      this.waiting.push(id);
    }
    while (this.readers < AT_ONCE && this.waiting.length) void this.readWaiting();
  }

  /** An answer that is still to come is dropped. */
  clear(): void {
    this.waiting.length = 0;
    this.names.clear();
  }

  private async readWaiting(): Promise<void> {
    this.readers++;
    for (let id = this.waiting.shift(); id !== undefined; id = this.waiting.shift()) {
      const name = this.nameOf(id);
      name.set((await this.read(id).catch(() => undefined)) || ERROR);
    }
    this.readers--;
  }

  private nameOf(id: string): WritableSignal<string | null> {
    const known = this.names.get(id);
    if (known) return known;
    const name = signal<string | null>(null);
    this.names.set(id, name);
    return name;
  }
}
