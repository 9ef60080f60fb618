import { inject, Injectable, signal } from '@angular/core';
import { DepartmentsService } from '../../../../../../common/employees/departments.service';
import { EmployeesService } from '../../../../../../common/employees/employees.service';
import { JobService } from '../../../../../../common/employees/job.service';
import { UtilityService } from '../../../../../../common/employees/utility.service';
import { ScreenWork } from '../../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../../core/navigation/current-screen';
import { USER_SLIDES } from './user-fields';

export type OptionList =
  | 'titles'
  | 'genders'
  | 'countries'
  | 'jobs'
  | 'departments'
  | 'rosterSections'
  | 'employmentTypes'
  | 'employeeStatuses'
  | 'payTypes'
  | 'payMethods'
  | 'payFrequencies'
  | 'rosterBreakRules';

export interface UserOption {
  id?: string;
  code?: string;
  name?: string;
  description?: string;
}

interface Source {
  read(): Promise<readonly UserOption[]>;
  /** The field of an entry that people see, and the one that tells it from others. */
  text: 'name' | 'description';
  key: 'id' | 'code';
}

const coded = { text: 'name', key: 'code' } as const;
/** Of these a user's record has the id alone, of the others the whole entry. */
const described = { text: 'description', key: 'id' } as const;

/** What is chosen from in the form of a user. It is read once in a visit, slide by slide. */
@Injectable()
export class UserOptions {
  private readonly employees = inject(EmployeesService);
  private readonly departments = inject(DepartmentsService);
  private readonly jobs = inject(JobService);
  private readonly utility = inject(UtilityService);
  private readonly work = inject(ScreenWork);
  private readonly params = inject(CURRENT_SCREEN).params as Readonly<Record<string, string>>;
  private readonly companyId = this.params['companyId'];

  readonly sources: Readonly<Record<OptionList, Source>> = {
    titles: { ...coded, read: () => this.employees.getTitles() },
    genders: { ...coded, read: () => this.employees.getGenders() },
    countries: { text: 'name', key: 'id', read: () => this.utility.getCountries() },
    jobs: { ...described, read: () => this.jobs.getJobsFull(this.params['corporateId']) },
    departments: {
      ...described,
      read: () => this.departments.getCompanyDepartments(this.companyId),
    },
    rosterSections: {
      ...described,
      read: () => this.employees.getRosterSectionsCM(this.companyId),
    },
    employmentTypes: { ...coded, read: () => this.employees.getEmploymentTypes() },
    employeeStatuses: { ...coded, read: () => this.employees.getStatuses() },
    payTypes: { ...coded, read: () => this.employees.getPayTypes() },
    payMethods: { ...coded, read: () => this.employees.getPayMethods() },
    payFrequencies: { ...coded, read: () => this.employees.getPayFrequencies() },
    rosterBreakRules: {
      ...described,
      read: () => this.employees.getRosterBreakRules(this.companyId),
    },
  };

  readonly lists = signal<Partial<Record<OptionList, readonly UserOption[]>>>({});
  /** Slides whose lists could not be read. */
  readonly failed = signal<ReadonlySet<number>>(new Set());
  private readonly underWay = new Set<number>();

  /** All lists of a slide are there together, or none. */
  async load(slide: number): Promise<void> {
    const names = USER_SLIDES[slide].fields.flatMap(({ list }) => list ?? []);
    const isThere = names.every((name) => this.lists()[name]);
    if (isThere || this.underWay.has(slide)) return;
    this.underWay.add(slide);
    const reads = names.map(async (name) => [name, await this.sources[name].read()] as const);
    const lists = await this.work.cover(() => Promise.all(reads)).catch(() => null);
    this.underWay.delete(slide);
    if (lists) this.lists.update((others) => ({ ...others, ...Object.fromEntries(lists) }));
    this.failed.update((failed) => {
      const others = [...failed].filter((other) => other !== slide);
      return new Set(lists ? others : [...others, slide]);
    });
  }
}
