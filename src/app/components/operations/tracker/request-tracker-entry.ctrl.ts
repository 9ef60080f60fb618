import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import type { CasePerson, TrackedCase } from '../../../../common/operations/case-records';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Clock } from '../../../core/clock';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';
import { isEmailAddress } from '../../../core/format/email-address';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { AddOnce } from '../../../core/server/add-once';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { DateField } from '../../../core/widgets/fields/date-field';
import { Fault } from '../../../core/widgets/fields/fault';
import { faultFinder } from '../../../core/widgets/fields/fault-finder';
import { inOrderOf } from '../../../core/format/in-order-of';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { caseBody } from './case-body';
import { CASE_SECTIONS, type CaseField, type Choice, NO_CHOICE } from './case-form';
import { TrackerDataService } from './tracker-data.service';
import { TrackerService } from './tracker.service';

addIcons({ checkmarkOutline });

/** Writes down a new case, or changes one. */
@Component({
  selector: 'request-tracker-entry',
  imports: [
    ChoiceField,
    DateField,
    Fault,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonTextarea,
    UserLocaleDatePipe,
  ],
  providers: [ScreenWork],
  templateUrl: './request-tracker-entry.view.html',
  styleUrls: ['../../../core/widgets/folding-groups.css', '../folding-form.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestTrackerEntryController {
  private readonly tracker = inject(TrackerService);
  private readonly handOver = inject(TrackerDataService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly outlets = inject(OutletChoice);
  private readonly showFault = faultFinder();
  private readonly content = viewChild.required(IonContent);

  protected readonly sections = CASE_SECTIONS;
  /** The names of the open sections. */
  protected readonly open = signal<readonly string[]>([]);
  protected readonly entry = signal(this.start());
  protected readonly isSubmitted = signal(false);
  private readonly adding = this.entry().id
    ? null
    : new AddOnce('new case', () => this.tracker.getCases());

  private readonly persons = signal(this.handOver.getPersons());
  private readonly people = computed<readonly Choice[]>(() =>
    this.persons()
      .toSorted(inOrderOf(({ firstName }) => firstName))
      .map((person) => ({ id: person.id, text: fullName(person) })),
  );
  private readonly companies: readonly Choice[] = this.outlets
    .allowed()
    .map(({ id, companyName }) => ({ id, text: companyName ?? '' }));

  constructor() {
    askAboutChanges(() => this.entry());
    if (!this.persons().length) void this.getPersons();
  }

  protected async toggleExpand(section: string): Promise<void> {
    const isOpen = this.open().includes(section);
    this.open.update((open) =>
      isOpen ? open.filter((name) => name !== section) : [...open, section],
    );
    if (isOpen) return;
    // Once the section has its height.
    requestAnimationFrame(() => void this.content().scrollToBottom(300));
  }

  protected change(field: CaseField, value: string | null | undefined): void {
    this.entry.update((entry) => ({ ...entry, [field.name]: value ?? '' }));
  }

  protected textOf({ name }: CaseField): string {
    return String(this.entry()[name] ?? '');
  }

  protected choicesOf({ choices, readOnly }: CaseField): readonly Choice[] {
    if (choices === 'outlets') return [NO_CHOICE, ...this.companies];
    if (choices === 'people') return readOnly ? this.people() : [NO_CHOICE, ...this.people()];
    return choices ?? [];
  }

  protected isMissing(field: CaseField): boolean {
    return !!field.required && !this.textOf(field).trim();
  }

  protected async save(): Promise<void> {
    this.isSubmitted.set(true);
    const body = caseBody(this.entry(), this.storage.get('currentPersonId'), this.clock.now());
    if (body.reporterContactEmail && !isEmailAddress(String(body.reporterContactEmail))) {
      return this.work.say(INVALID_EMAIL);
    }
    const unfinished = this.sections.filter(({ fields }) =>
      fields.some((field) => this.isMissing(field)),
    );
    if (unfinished.length) return this.show(unfinished.map(({ name }) => name));

    const { companyId, type, subject, description, reporter } = body;
    const send = () =>
      this.adding?.add(
        { companyId, type, subject, description, reporter },
        (stored) =>
          stored?.id
            ? this.tracker.updateCase(stored.id, { ...body, ...numbered(stored) })
            : this.tracker.createCase(body),
        { ...body, ...NO_STAMPS },
      ) ?? this.tracker.updateCase(this.entry().id!, body);
    await this.work.change(send, NOT_SAVED, () =>
      this.states.go('tab.requestTracker', {}, { location: 'replace' }),
    );
  }

  /** A reload loses those who were handed over. */
  private async getPersons(): Promise<void> {
    const outletId = this.outlets.current() ?? '';
    try {
      this.persons.set(await this.tracker.getCasePersons(outletId));
    } catch {
      this.work.say(NOBODY_KNOWN);
    }
  }

  /** Opens sections in which something is missing. */
  private show(sections: readonly string[]): void {
    this.open.update((open) => [...new Set([...open, ...sections])]);
    this.showFault();
  }

  private start(): TrackedCase {
    const entry = this.handOver.getEntry();
    const companyId = entry.companyId || this.outlets.current() || '';
    if (entry.id) return { ...entry, companyId };
    const today = this.clock.today();
    return {
      ...entry,
      companyId,
      type: this.handOver.getType()?.toUpperCase() ?? 'ISSUE',
      dateReported: today,
      dateDue: today,
      dateEntered: today,
      dateModified: new Date(this.clock.now()).toISOString(),
      dateClosed: today,
    };
  }
}

/** What the service has given to a case, which would be gone with the next save. */
function numbered({ id, caseNumber }: TrackedCase) {
  return { id, caseNumber: caseNumber || null, caseOrder: caseNumber };
}

function fullName({ firstName, lastName }: CasePerson): string {
  return `${firstName ?? ''}\u00a0${lastName ?? ''}`;
}

/** When a case was written does not tell it from others. */
const NO_STAMPS = { dateEntered: '', dateModified: '', dateClosed: '', timestampString: '' };
const INVALID_EMAIL = {
  title: 'Email is not valid',
  text: 'Email must be complete and with valid characters!',
};
const NOT_SAVED = errorPopup('The case could not be saved. Please try again.');
const NOBODY_KNOWN = errorPopup('The people who can be assigned could not be loaded.');
