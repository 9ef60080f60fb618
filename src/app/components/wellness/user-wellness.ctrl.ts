/*
 * Lets one person answer the questions held by WellnessDataService, by choices, typed or measured
 * temperatures and notes. The answers are not kept in the screen: each one goes through change(),
 * which writes a new check back to the service, and the computed values for progress and
 * completeness follow from there. Saving sends that check together with the outlet, the checker
 * and the person. On success the result is stored and the result screen opens; on failure the
 * answers stay where they are.
 */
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
import { IonItem } from '@ionic/angular/ion-item';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { documentTextOutline } from 'ionicons/icons';
import { idAsReceived } from '../../../common/record-json';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WellnessCheckItem } from '../../../common/wellness/wellness-records';
import { errorPopup } from '../../core/dialogs/error-popup';
import { NotePopup } from '../../core/dialogs/note-popup';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../core/frame/title-bar';
import { askAboutChanges } from '../../core/navigation/form-changes';
import { ProbePicker } from '../../domain/probes/probe-picker';
import { ProbeService } from '../../domain/probes/probe.service';
import { TemperatureField } from '../../domain/probes/temperature-field';
import { TemperatureMeasureUnitService } from '../../domain/probes/temperature-measure-unit.service';
import { bodyTemperatureExample } from '../../domain/probes/temperature-unit';
import { refusalPopup } from './refusal-popup';
import { chosenOf, degreesOf, isAnswered, withChoice, withoutChoices } from './wellness-answers';
import { WellnessDataService } from './wellness-data.service';
import { WellnessSubmission } from './wellness-submission';

addIcons({ documentTextOutline });

/** One person answers the outlet's questionnaire. */
@Component({
  selector: 'user-wellness',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonProgressBar,
    IonRadio,
    IonRadioGroup,
    ProbePicker,
    TemperatureField,
  ],
  providers: [ScreenWork, WellnessSubmission],
  templateUrl: './user-wellness.view.html',
  styleUrl: './user-wellness.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserWellnessController {
  private readonly data = inject(WellnessDataService);
  private readonly submission = inject(WellnessSubmission);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly notes = inject(NotePopup);
  private readonly probes = inject(ProbeService);
  private readonly units = inject(TemperatureMeasureUnitService);
  private readonly work = inject(ScreenWork);
  /**
   * Can be read only once the view exists, so not in the constructor or a field initialiser.
   */
  private readonly probe = viewChild.required(ProbePicker);

  protected readonly person = this.data.get()?.person;
  protected readonly questions = computed(() => this.data.getQuestions()?.wellnessCheckItems ?? []);
  protected readonly answered = computed(() => this.questions().filter(isAnswered).length);
  protected readonly isComplete = computed(() => this.answered() === this.questions().length);
  protected readonly connected = computed(() => this.probes.getSelectedDevice() !== null);
  protected readonly placeholder = computed(() => bodyTemperatureExample(this.units.inUse()));

  protected readonly chosenOf = chosenOf;
  protected readonly degreesOf = degreesOf;

  /** What a thermometer has shown last: nobody has typed it. */
  private readonly measured = signal<number | null>(null);
  /**
   * Each question gives its choice, its note and its temperature. The last is false while it
   * equals the latest reading: with 36.5 measured and shown it is false, and after typing 36.8 it
   * is 36.8. So a reading alone does not count as a change by the person.
   */
  private readonly changes = askAboutChanges(() =>
    this.questions().map((item) => [
      chosenOf(item)?.id,
      item.notes,
      degreesOf(item) !== this.measured() && item.value,
    ]),
  );

  constructor() {
    // The service outlives this screen, so choices from an earlier opening could still be in the
    // check.
    const check = this.data.getQuestions();
    if (check) this.data.setQuestions(withoutChoices(check));
  }

  protected choose(place: number, optionId: string): void {
    this.change(place, (item) => withChoice(item, optionId));
  }

  protected setTemperature(place: number, value: number | null): void {
    this.change(place, (item) => ({ ...item, value }));
  }

  protected async addNote(place: number): Promise<void> {
    const note = await this.notes.edit(this.questions()[place].notes, 'Add Note');
    // A null from the popup leaves the note as it was, while an empty text removes it. The
    // question is read afresh inside change(), after the wait, so a temperature measured in the
    // meantime is kept.
    if (note !== null) this.change(place, (item) => ({ ...item, notes: note || null }));
  }

  protected onTemperatureChange(degrees: number | null): void {
    // Remembered next to the answer itself, so that the comparison for unsaved changes can tell a
    // reading from typing.
    this.measured.set(degrees);
    // Without a temperature question the place is -1, which matches no index, and the answers stay
    // as they are.
    this.setTemperature(this.measuredPlace(), degrees);
  }

  /** The first press holds the figure, the next one lets readings through again. */
  protected onTemperatureCapture(): void {
    const { tempLock } = this.probe();
    const measured = this.questions().at(this.measuredPlace());
    // Unlocked with a figure becomes locked, and locked becomes unlocked. Unlocked without a
    // figure stays so, or an empty field would be held and block the next reading.
    tempLock.set(!tempLock() && !!measured && isAnswered(measured));
  }

  protected async saveCheck(): Promise<void> {
    const check = this.data.getQuestions();
    const member = this.data.get();
    if (!check || !member) return;
    const answers = {
      ...check,
      companyId: this.storage.get('currentCompanyId'),
      checkedByUser: this.storage.get('currentPersonId'),
      personId: idAsReceived(member.person, 'id'),
    };
    try {
      const result = await this.work.cover(() => this.submission.submit(member, answers));
      // The screen may have ended during the request; its result is then neither stored nor
      // followed by a navigation.
      if (this.work.isOver) return;
      // Stored before the navigation, because the result screen reads it once on creation.
      this.data.setResult(result);
      // Has to precede the navigation, or the saved answers would still count as unsaved on
      // leaving.
      this.changes.settle();
      void this.states.go('tab.user-wellness-result');
    } catch (failure) {
      // Also reached when the service refuses: its own words are shown if it sent some, and the
      // general text otherwise.
      this.work.say(refusalPopup(failure, NOT_SUBMITTED));
    }
  }

  /** The last question about a temperature is the one that a thermometer answers; -1 without any. */
  private measuredPlace(): number {
    return this.questions().findLastIndex(({ fieldType }) => fieldType === 'temperature');
  }

  /**
   * Replaces one question and passes the others on as they are. The check is copied instead of
   * altered in place, so that the computed values see a new object.
   */
  private change(place: number, changed: (item: WellnessCheckItem) => WellnessCheckItem): void {
    const check = this.data.getQuestions();
    if (!check) return;
    const wellnessCheckItems = check.wellnessCheckItems.map((item, index) =>
      index === place ? changed(item) : item,
    );
    this.data.setQuestions({ ...check, wellnessCheckItems });
  }
}

/**
 * Declared below the class, which works because it is read when a save fails, long after the
 * module has been evaluated.
 */
const NOT_SUBMITTED = errorPopup('Error submitting results! Please try again later.');
