/*
 * Takes the details of a new employee on two slides and saves them in two calls, first the person
 * and then the pay rate. `enter` puts each entry into one signal, from which the missing fields of
 * every slide are worked out. `finish` either leads back to the first slide with a gap or has
 * `create` do the saving, and then leaves the screen. The positions to choose from are loaded on
 * opening, apart from all this, and can be loaded again after a failure.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import type { DescribedRecord } from '../../common/described-record';
import { JobService } from '../../common/employees/job.service';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { FrameEnd, FrameStart, FrameTitle } from '../../app/core/frame/title-bar';
import { askAboutChanges } from '../../app/core/navigation/form-changes';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { AmountField } from '../../app/core/widgets/fields/amount-field';
import { ChoiceField } from '../../app/core/widgets/fields/choice-field';
import { Fault } from '../../app/core/widgets/fields/fault';
import { NotLoaded } from '../../app/core/widgets/not-loaded';
import { SlideBox } from '../../app/core/widgets/slide-box';
import {
  type Entries,
  isMissing,
  newStaffMember,
  slides,
  type StaffField,
} from './new-employee-fields';
import { NewStaffMembers } from './new-staff-member';

const NOT_CREATED = {
  text: 'Creating Staff member Failed - Have you filled in all required fields?',
};
/**
 * Shown when the service reports that the saved record is not what the form now holds.
 */
const SAVED_BEFORE = {
  title: 'Saved Before',
  text: 'An earlier try has already saved this employee. What you have changed since then is missing: please add it to the record.',
};

/** Adds somebody to the current outlet in two steps. No state leads here: the present form has taken its place. */
@Component({
  selector: 'new-employee-form',
  imports: [
    AmountField,
    ChoiceField,
    Fault,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    NotLoaded,
    SlideBox,
  ],
  providers: [NewStaffMembers, ScreenWork],
  template: `
    <ng-container *frameTitle>New Employee</ng-container>
    @if (slideIndex()) {
      <ion-button *frameStart (click)="slideIndex.set(0)">Previous</ion-button>
      <ion-button *frameEnd class="submit" (click)="finish()">Done</ion-button>
    } @else {
      <ion-button *frameStart (click)="cancel()">Cancel</ion-button>
      <ion-button *frameEnd (click)="slideIndex.set(1)">Next</ion-button>
    }
    <ion-content>
      @if (hasFailed()) {
        <not-loaded what="The positions" (again)="loadPositions()" />
      }
      <slide-box [(shown)]="slideIndex">
        @for (slide of slides; track slide.title) {
          <section>
            <div class="column">
              <h2>{{ slide.title }}</h2>
              @for (field of slide.fields; track field.key) {
                @let fault = showsMissing().has(field.key) && missing(field) && 'Required';
                @if (field.options) {
                  <choice-field
                    text="description"
                    [label]="field.label"
                    [options]="optionsOf(field)"
                    [value]="entries()[field.key]"
                    [fault]="fault"
                    (chosen)="enter(field, $event)"
                  />
                } @else if (field.kind === 'amount') {
                  <h3>Payroll Information</h3>
                  <amount-field
                    [label]="field.label"
                    [amount]="entries()[field.key] ? +entries()[field.key] : null"
                    [fault]="!entries()[field.key] && fault"
                    (entered)="enter(field, $event === null ? '' : '' + $event)"
                  />
                } @else {
                  <ion-input
                    fill="outline"
                    labelPlacement="stacked"
                    autocomplete="off"
                    [type]="field.kind ?? 'text'"
                    [label]="field.label"
                    [value]="entries()[field.key]"
                    [fault]="fault"
                    (ionInput)="enter(field, $event.detail.value ?? '')"
                  />
                }
              }
            </div>
          </section>
        }
      </slide-box>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewEmployeeCtrl {
  /**
   * Provided by this component, so a second press of Done meets the same instance, and a form
   * opened anew gets a fresh one.
   */
  private readonly staff = inject(NewStaffMembers);
  private readonly jobs = inject(JobService);
  private readonly storage = inject(LocalStorageService);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  private readonly dialogs = inject(Dialogs);

  protected readonly slides = slides;
  /**
   * Bound both ways to the slide box. The buttons use 0 and 1 as fixed numbers, so a third slide
   * would need a change there too.
   */
  protected readonly slideIndex = signal(0);
  /**
   * By field key, and as text even for the amount: 12.5 is kept as "12.5", a cleared amount as an
   * empty text. A field that was not touched has no key.
   */
  protected readonly entries = signal<Entries>({});
  /** Fields that were touched, or have stopped somebody. */
  protected readonly showsMissing = signal<ReadonlySet<string>>(new Set());
  /**
   * Empty until loaded. Since a position is required, the form cannot be finished without it.
   */
  protected readonly jobList = signal<readonly DescribedRecord[]>([]);
  protected readonly hasFailed = signal(false);
  /**
   * One list for each slide, in the order of `slides`, so that a position in it is also a slide
   * index. If only the pay rate is missing, it is an empty list followed by a list of one.
   */
  private readonly unfinished = computed(() =>
    slides.map(({ fields }) => fields.filter((field) => this.missing(field))),
  );

  constructor() {
    // Handed over as a function, so that the entries can be read at a later time and not just now,
    // when there are none.
    askAboutChanges(() => this.entries());
    void this.loadPositions();
  }

  protected async loadPositions(): Promise<void> {
    // Takes the notice away while another try is under way.
    this.hasFailed.set(false);
    const corporateId = this.storage.get('currentCorporateId') ?? '';
    try {
      this.jobList.set(await this.work.cover(() => this.jobs.getJobsFull(corporateId)));
    } catch {
      // The rest of the form stays usable; the notice offers to load the positions again.
      this.hasFailed.set(true);
    }
  }

  protected missing(field: StaffField): boolean {
    return isMissing(field, this.entries());
  }

  protected optionsOf({ options }: StaffField) {
    // The positions are looked up at each call, so the field fills as soon as they arrive. Other
    // fields return their fixed options.
    return options === 'positions' ? this.jobList() : options;
  }

  protected enter({ key }: StaffField, entry: string): void {
    // A new object each time, since a signal takes an altered one for unchanged and `unfinished`
    // would not be worked out again.
    this.entries.update((entries) => ({ ...entries, [key]: entry }));
    // From the first entry on the field may show that it is missing, for instance once it has been
    // cleared.
    this.judge([key]);
  }

  protected cancel(): void {
    void this.history.goBack();
  }

  protected async finish(): Promise<void> {
    // Gives -1 when no slide has a gap. With the first slide complete and the PIN code missing it
    // gives 1.
    const wrong = this.unfinished().findIndex((fields) => fields.length);
    if (wrong >= 0) {
      // Marks the gaps of all slides, not just of the one turned to, so the others are already
      // marked when somebody gets there.
      this.judge(this.unfinished().flatMap((fields) => fields.map(({ key }) => key)));
      this.slideIndex.set(wrong);
      return;
    }
    // Reached only with every required field filled in. NOT_CREATED is meant for a failure of
    // `create`, and the way back for its success.
    await this.work.change(
      () => this.create(),
      NOT_CREATED,
      () => this.history.goBack(),
    );
  }

  /** What went wrong is said also to those who did not wait for it. */
  private async create(): Promise<void> {
    const person = newStaffMember(this.entries(), this.staff.companyId);
    // A failure here leaves the method, so no pay rate is sent for somebody who was not created.
    const { created, isAsEntered } = await this.staff.create(person);
    // Not waited for: the pay rate is sent while the notice is still open.
    if (!isAsEntered) void this.dialogs.alert(SAVED_BEFORE);
    try {
      // `finish` has made sure that the rate is there and is a number. It needs the created
      // person, so it cannot be sent along with the first call.
      await this.staff.addPayRate(created, this.entries()['rate']);
    } catch {
      // Caught here because the person exists by now. Passed on, it would be reported as
      // NOT_CREATED, which would be untrue.
      void this.dialogs.alert({ text: 'Staff member created but Pay Rate Creation Failed.' });
    }
  }

  private judge(keys: readonly string[]): void {
    // Keys are added and never taken out, even when a field has been filled in. That is why the
    // template also asks `missing` before it shows "Required".
    this.showsMissing.update((shown) => new Set([...shown, ...keys]));
  }
}
