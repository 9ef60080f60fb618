import { inject, Injectable, signal } from '@angular/core';
import type { TaskFilter } from '../../../common/checklists/checklist-records';
import type { DescribedRecord } from '../../../common/described-record';
import { DepartmentsService } from '../../../common/employees/departments.service';
import { EmployeesService } from '../../../common/employees/employees.service';
import { JobService } from '../../../common/employees/job.service';
import { PermissionService } from '../../../common/permissions/permission.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LoadedList } from '../../core/async/loaded-list';
import { fullName } from '../../core/format/full-name';
import type { OpenTask } from '../../domain/checklists/open-task';
import { OutletChoice } from '../../domain/outlets/outlet-choice';

/** What the checklist screens share: the open task, and the lists from which its filters are chosen. */
@Injectable({ providedIn: 'root' })
export class ChecklistHelperService {
  private readonly jobService = inject(JobService);
  private readonly permissionService = inject(PermissionService);
  private readonly departmentsService = inject(DepartmentsService);
  private readonly employeesService = inject(EmployeesService);
  private readonly storage = inject(LocalStorageService);
  private readonly outlets = inject(OutletChoice);

  /** The task of the task screen; null when it is to be read again. */
  readonly task = signal<OpenTask | null>(null);
  /** The sub-task that shows its details. */
  readonly expandedId = signal<string | null>(null);

  readonly jobs = new LoadedList<DescribedRecord>();
  readonly roles = new LoadedList<DescribedRecord>();
  // Those of the outlet asked for last
  readonly departments = new LoadedList<DescribedRecord>();
  readonly sections = new LoadedList<DescribedRecord>();
  readonly persons = new LoadedList<DescribedRecord>();

  /** Rejects when a list could not be loaded; the others are there all the same. */
  async getFiltersDataSources(companyId: string): Promise<void> {
    const corporateId = this.storage.get('currentCorporateId') ?? '';
    await allLoaded([
      this.jobs.load(corporateId, () => this.jobService.getJobsFull(corporateId)),
      this.roles.load(corporateId, () => this.permissionService.getAllRolesV1()),
      ...(companyId ? this.loadOutlet(companyId) : []),
    ]);
  }

  async getFiltersDataSourcesByCompany(companyId: string): Promise<void> {
    await allLoaded(this.loadOutlet(companyId));
  }

  /** The value of a filter in words, once its list is there. */
  readFilterDescription({ filterType, filterValue, filterValueDisplay }: TaskFilter): string {
    if (!filterValue) return '';
    const list = this.corporateList(filterType);
    if (!list) return filterValueDisplay ?? '';
    return list.entries()?.find(({ id }) => id === filterValue)?.description ?? '';
  }

  /** The outlet to which the value of a filter belongs. */
  readFilterCompany(filter: TaskFilter): string {
    const { filterType, filterValue } = filter;
    if (!filterValue) return '';
    const list = this.corporateList(filterType);
    const owner = list ? list.entries()?.find(({ id }) => id === filterValue) : filter;
    const outlet = this.outlets.allowed().find(({ id }) => id === owner?.companyId);
    return outlet?.name ?? 'Any';
  }

  private corporateList(filterType: string): LoadedList<DescribedRecord> | null {
    if (filterType === 'JOB') return this.jobs;
    return filterType === 'ROLE' ? this.roles : null;
  }

  private loadOutlet(companyId: string): Promise<boolean>[] {
    return [
      this.departments.load(companyId, () =>
        this.departmentsService.getCompanyDepartments(companyId),
      ),
      this.sections.load(companyId, () => this.employeesService.getRosterSectionsCM(companyId)),
      this.persons.load(companyId, async () => {
        const staff = await this.employeesService.getCompanyCurrentStaffListV2(
          companyId,
          false,
          true,
        );
        return staff.map((person) => ({ ...person, description: fullName(person) }));
      }),
    ];
  }
}

async function allLoaded(loads: Promise<boolean>[]): Promise<void> {
  if ((await Promise.all(loads)).includes(false)) throw new Error('A list could not be loaded');
}

/** "ROSTER_SECTION" as "Roster Section". */
export function codeToDescription(code: string | null | undefined): string {
  return (code ?? '')
    .split('_')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ');
}
