import { computed, inject, Injectable, signal } from '@angular/core';
import type { CompanyRecord } from '../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { notSaved } from '../not-saved';

export type OutletField = 'name' | 'code' | 'email' | 'website';

const REQUIRED: readonly OutletField[] = ['name', 'code', 'email'];

/** The record of the outlet that the screen is about. What is entered changes it here; the rest goes back as it came. */
@Injectable()
export class EditedOutlet {
  private readonly work = inject(ScreenWork);
  private readonly params = inject(CURRENT_SCREEN).params as Readonly<Record<string, string>>;
  private readonly resource = inject(SecurityManagerService).getCompanyResource(
    this.params['corporateId'],
    this.params['companyId'],
  );

  readonly outlet = new LoadedRecord<CompanyRecord>();
  readonly record = this.outlet.record;
  /** As the service knows it. */
  readonly name = signal<string | null>(null);
  /** Shown from the start, also above what is not its record. */
  readonly heading = signal('');
  readonly isJudged = signal(false);
  private readonly isSaving = signal(false);
  readonly changes = askAboutChanges(() => this.record());
  readonly canSave = computed(() => !!this.record() && !this.isSaving());

  constructor() {
    // Without it the screen does its work all the same.
    this.resource
      .get()
      .then((outlet) => this.heading.update((name) => name || (outlet?.name ?? '')))
      .catch(() => undefined);
  }

  /** What was entered gives way to the record, once that has come. */
  async load(): Promise<void> {
    const read = () => this.resource.get();
    const isRead = await this.work.read(() => this.outlet.load(this.params['companyId'], read));
    if (!isRead) return;
    this.changes.settle();
    this.showName(this.record()?.name);
    this.isJudged.set(false);
  }

  enter(field: OutletField, text: string): void {
    this.record.update((record) => record && { ...record, [field]: text });
  }

  /** False while something is missing: that is marked from now on. */
  async save(): Promise<boolean> {
    const record = this.record();
    if (!record || !this.canSave()) return true;
    this.isJudged.set(true);
    if (REQUIRED.some((field) => !record[field]?.trim())) return false;
    this.isSaving.set(true);
    const sent = withoutBlanks(record);
    const update = () => this.resource.update(sent);
    const isSaved = await this.work.change(update, notSaved('the record'), undefined, {
      covers: false,
    });
    if (isSaved) {
      // Somebody may have typed meanwhile.
      this.changes.settle(record);
      this.showName(sent.name);
    }
    this.isSaving.set(false);
    return true;
  }

  private showName(name: string | null | undefined): void {
    this.name.set(name ?? null);
    this.heading.set(name ?? '');
  }
}

function withoutBlanks(record: CompanyRecord): CompanyRecord {
  const { website } = record;
  const [name, code, email] = REQUIRED.map((field) => record[field]!.trim());
  return { ...record, name, code, email, website: website && website.trim() };
}
