/*
 * Gathers what the forms for a new employee need from the service: option lists, and the settings
 * that make fields required. `load` works out from the fields of the given forms which lists they
 * use, and reads only what is not held yet. Results go into signals shared by the forms, so a list
 * read for one serves the next. A failed read sets `failed` but keeps what the others brought, and
 * calling `load` again tries only the gaps.
 */
import { inject, Injectable, signal } from '@angular/core';
import { DepartmentsService } from '../../../../../common/employees/departments.service';
import { EmployeeVisasService } from '../../../../../common/employees/employee-visas.service';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { JobService } from '../../../../../common/employees/job.service';
import { UtilityService } from '../../../../../common/employees/utility.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import type { ListedOption, OptionList } from './entry-field';
import type { EntryForm } from './entry-form';

/** How a list is read, the field of its options that people see, and the one that is sent. */
interface Source {
  read(): Promise<readonly ListedOption[]>;
  text: keyof ListedOption;
  sent: keyof ListedOption;
}

/**
 * With `coded`, the option { code: 'MS', name: 'Ms' } shows "Ms" and sends "MS".
 */
const coded = { text: 'name', sent: 'code' } as const;
const named = { text: 'name', sent: 'id' } as const;
const described = { text: 'description', sent: 'id' } as const;

/** What the forms for somebody new need to know of the outlet. All is read once, when a form first needs it. */
@Injectable()
export class EmployeeOptions {
  private readonly employees = inject(EmployeesService);
  private readonly departments = inject(DepartmentsService);
  private readonly jobs = inject(JobService);
  private readonly utility = inject(UtilityService);
  private readonly visas = inject(EmployeeVisasService);
  private readonly settings = inject(CompanySettings);
  private readonly work = inject(ScreenWork);
  private readonly corporateId = inject(LocalStorageService).get('currentCorporateId') ?? '';

  readonly outletId = inject(OutletChoice).current() ?? '';

  /**
   * Each `read` is a function, so building this table sends no request. `Record<OptionList,
   * Source>` makes the compiler reject a list name without a source.
   */
  readonly sources: Record<OptionList, Source> = {
    titles: { ...coded, read: () => this.employees.getTitles() },
    genders: { ...coded, read: () => this.employees.getGenders() },
    countries: { ...named, read: () => this.utility.getCountries() },
    departments: {
      ...described,
      read: () => this.departments.getCompanyDepartments(this.outletId),
    },
    employmentTypes: { ...named, read: () => this.employees.getEmploymentTypes() },
    payTypes: { ...named, read: () => this.employees.getPayTypes() },
    jobs: { ...described, read: () => this.jobs.getJobsFull(this.corporateId) },
    payMethods: { ...named, read: () => this.employees.getPayMethods() },
    frequencies: { ...named, read: () => this.employees.getPayFrequencies() },
    breakRules: { ...described, read: () => this.employees.getRosterBreakRules(this.outletId) },
    sections: { ...described, read: () => this.employees.getRosterSectionsCM(this.outletId) },
    visaTypes: { ...described, read: () => this.visas.getVisaTypes() },
    eligibilityProofs: { ...described, read: () => this.visas.getEligibilityProof() },
  };

  readonly lists = signal<Partial<Record<OptionList, readonly ListedOption[]>>>({});
  /** Null until it is known which fields have to be filled in. */
  private readonly requiredFields = signal<ReadonlySet<string> | null>(null);
  /** Something that the form on show needs could not be read. */
  readonly failed = signal(false);

  /** Without an answer nothing is required here; the service has the last word. */
  readonly isRequired = (setting: string) => !!this.requiredFields()?.has(setting);

  async load(forms: readonly EntryForm[]): Promise<void> {
    const needed = new Set(
      forms.flatMap(({ fields }) => fields.flatMap((one) => one.options ?? [])),
    );
    // An empty answer may be none.
    const missing = [...needed].filter((list) => !this.lists()[list]?.length);
    // Kept as functions, so that the requests start only inside `cover` below.
    const reads = missing.map((list) => () => this.readList(list));
    // An empty set is truthy, so an outlet that requires nothing is not asked again; only null is.
    if (!this.requiredFields()) reads.push(() => this.readRequiredFields());
    // Clears a failure left by an earlier form, whose missing list this one may not need.
    if (!reads.length) return this.failed.set(false);
    // `allSettled` waits for every read and does not reject, so a failed list of genders does not
    // cost the form its titles.
    const ended = await this.work.cover(() => Promise.allSettled(reads.map((read) => read())));
    this.failed.set(ended.some(({ status }) => status === 'rejected'));
  }

  private async readList(list: OptionList): Promise<void> {
    const options = await this.sources[list].read();
    // Reads run side by side and end in any order. Merging into the lists as they are now, not
    // into a copy taken before the wait, keeps those that came meanwhile.
    this.lists.update((lists) => ({ ...lists, [list]: options }));
  }

  private async readRequiredFields(): Promise<void> {
    const group = this.settings.getSettingGroup(this.outletId, 'NEW_EMPLOYEE_WIZARD_REQUIRED_F');
    // If this rejects, `requiredFields` stays null and the next `load` asks again.
    await group.$promise;
    const settings = Object.entries(group.value().settings ?? {});
    // Only the exact text "true" counts: "TRUE" leaves a field optional.
    const required = settings.filter(([, { value }]) => value === 'true');
    this.requiredFields.set(new Set(required.map(([setting]) => setting)));
  }
}
