/*
 * Loads an appraisal, the items it is judged by and the possible levels, lets them be edited, and
 * saves all of it in one request. What is entered lives in signals: the dates, the known
 * assessments and the Objectives shared with the form in the modal. The assessments shown and sent
 * are computed from the items and the known ones, so it does not matter which of the two arrives
 * first. A new appraisal can be entered at once, an existing one after it has been loaded.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import type { DescribedRecord } from '../../../../../common/described-record';
import type {
  AppraisalAssessment,
  AppraisalItem,
  LoadedAppraisal,
} from '../../../../../common/employees/appraisal-records';
import { AppraisalService } from '../../../../../common/employees/appraisal.service';
import { idAs, idAsReceived } from '../../../../../common/record-json';
import { LoadedList } from '../../../../core/async/loaded-list';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { Clock } from '../../../../core/clock';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { StaffForm } from '../lists-and-forms/staff-form';
import { PersonHandOver } from '../person-record/person-hand-over';
import { WhoseRecord } from '../person-record/whose-record';
import { AppraisalSaving } from './appraisal-saving';
import { assessmentsFor } from './assessments';
import { ObjectiveForm } from './objective-form';
import { Objectives } from './objectives';

/** A new appraisal, or one that is edited: how well somebody does in each item, and what they are to reach. */
@Component({
  selector: 'staff-add-edit-appraisal',
  imports: [
    ActionsButton,
    ChoiceField,
    DateField,
    IonButton,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonModal,
    IonSegment,
    IonSegmentButton,
    NotLoaded,
    ObjectiveForm,
    RowAction,
    StaffForm,
    WhoseRecord,
  ],
  providers: [ScreenWork],
  templateUrl: './staff-add-edit-appraisal.view.html',
  styleUrls: ['../../row-list.css', './appraisal-rows.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffAddEditAppraisalCtrl {
  /**
   * The initializers below run from top to bottom and use each other: the ids have to stand before
   * the saving, and today before the dates and the objectives.
   */
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly client = inject(AppraisalService);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  private readonly today = inject(Clock).today();
  protected readonly personId = String(this.params['personId']);
  private readonly companyId = String(this.params['companyId']);
  private readonly person = inject(PersonHandOver).stored;
  /** Empty for a new one. */
  private readonly appraisalId = String(this.params['appraisalId'] ?? '');
  /**
   * One object serves all saves of this screen, so a second try goes through the same one as the
   * first.
   */
  private readonly saving = new AppraisalSaving(this.personId, this.appraisalId);

  protected readonly stored = new LoadedRecord<LoadedAppraisal>();
  protected readonly items = new LoadedList<AppraisalItem>();
  protected readonly levels = new LoadedList<DescribedRecord>();

  /** Nothing can be entered until what is edited is there. */
  protected readonly isThere = computed(() => !this.appraisalId || !!this.stored.record());
  /**
   * The items are needed because the body has an assessment for each of them. A company without
   * items can still save: an empty list counts as loaded.
   */
  protected readonly canSave = computed(() => this.isThere() && !!this.items.entries());

  protected readonly tab = signal<'assessment' | 'objective'>('assessment');
  /**
   * A new appraisal starts with today; for an existing one this stays null until loadAppraisal()
   * fills it.
   */
  protected readonly appraisalDate = signal<string | null>(this.appraisalId ? null : this.today);
  protected readonly nextAppraisalDate = signal<string | null>(null);
  /**
   * As they were loaded, until change() puts the full list in their place.
   */
  private readonly known = signal<readonly AppraisalAssessment[]>([]);
  /**
   * The items' own assessments come first and in the order of the items, so a place means the same
   * in both lists. Those of items no longer asked stand behind them: they are not shown, but they
   * are saved.
   */
  private readonly assessments = computed(() =>
    assessmentsFor(this.items.entries() ?? [], this.known()),
  );
  /** Each item with its assessment. */
  protected readonly assessed = computed(() =>
    (this.items.entries() ?? []).map((item, place) => ({ item, is: this.assessments()[place] })),
  );
  protected readonly objectives = new Objectives(this.today);
  protected readonly dayOf = (date: string | null) => SQLDateParser.formatDate(date);

  constructor() {
    askAboutChanges(() => this.isThere() && this.entered());
    // The three loads run side by side, and none waits for another. A constructor can't await
    // them.
    void this.loadItems();
    void this.loadLevels();
    void this.loadAppraisal();
  }

  protected async loadItems(): Promise<void> {
    const { companyId } = this;
    await this.items.load(companyId, () => this.client.getItemsByCompanyId(companyId, true));
  }

  protected async loadLevels(): Promise<void> {
    // The levels do not depend on the company, so their key is always the same.
    await this.levels.load('', () => this.client.getLevels());
  }

  protected async loadAppraisal(): Promise<void> {
    const { appraisalId } = this;
    if (!appraisalId) return;
    await this.work.cover(() =>
      this.stored.load(appraisalId, async () => {
        const loaded = await this.client.getAppraisalById(appraisalId);
        // An answer without an appraisal counts as none, which is why the code below may rely on
        // the appraisal being there.
        return loaded?.appraisal ? loaded : null;
      }),
    );
    const loaded = this.stored.record();
    // After a failed load the fields stay as they were.
    if (!loaded) return;
    this.appraisalDate.set(SQLDateParser.formatDate(loaded.appraisal!.appraisalDate));
    this.nextAppraisalDate.set(SQLDateParser.formatDate(loaded.appraisal!.nextAppraisalDate));
    this.known.set(loaded.appraisalAssessmentsExtended ?? []);
    this.objectives.list.set(loaded.apprisalObjectives ?? []);
  }

  /**
   * What counts as entered. The due date of the objective form is left out, since it changes from
   * today to blank by itself once an objective is added.
   */
  private entered() {
    const { details, results } = this.objectives.form();
    return {
      dates: [this.appraisalDate(), this.nextAppraisalDate()],
      // Whoever changes one of them gives a blank one to each other item.
      assessments: Object.fromEntries(
        this.known().map(({ appraisalItemId, appraisalLevel, note }) => [
          appraisalItemId,
          { appraisalLevel, note },
        ]),
      ),
      objectives: [...this.objectives.list(), { details, results }],
    };
  }

  /** The assessment at that place among the items. */
  protected change(place: number, fields: Partial<AppraisalAssessment>): void {
    // Stores the whole computed list, blank ones included, and not just the changed one. With
    // items 1 and 2 and an assessment for 2 alone, a change at place 0 leaves two known ones: the
    // changed one for 1, and that for 2 as it was.
    this.known.set(
      this.assessments().map((other, at) => (at === place ? { ...other, ...fields } : other)),
    );
  }

  protected chooseLevel(place: number, levelId: string): void {
    // The level must come from the loaded list; an id that is not in it would throw on the next
    // line.
    const level = this.levels.entries()!.find(({ id }) => id === levelId)!;
    // The choice gives the id as text, but the service gets it as it sent it: "3" is chosen, and 3
    // is saved.
    this.change(place, { appraisalLevel: idAsReceived(level, 'id') as string | number });
  }

  /** The address has its id as text; the person's record knows how the service sent it. */
  private outlet(): { companyId: string } {
    // The person handed over may be another one, or none. Just when both ids agree is the company
    // id taken from there, as the number 7 for example; otherwise the text "7" from the parameters
    // is sent.
    const { person, personId, companyId } = this;
    const isTheirs = person?.id === personId && person.companyId === companyId;
    return isTheirs ? idAs('companyId', person, 'companyId') : { companyId };
  }

  protected async saveAppraisal(): Promise<void> {
    const dates = {
      appraisalDate: this.appraisalDate(),
      nextAppraisalDate: this.nextAppraisalDate(),
    };
    const { personId } = this;
    // A loaded appraisal is spread into the body first, so that fields this screen does not show
    // survive, and the dates as entered replace the loaded ones.
    const loaded = this.stored.record()?.appraisal;
    const save = () =>
      this.saving.save({
        appraisal: loaded
          ? { ...loaded, ...dates }
          : { personId, ...this.outlet(), appraisalScore: null, ...dates },
        appraisalAssessments: this.assessments(),
        apprisalObjectives: [...this.objectives.list()],
      });
    // Going back is handed over as the last step and not called here, so a failed save leaves the
    // screen open with its entries.
    await this.work.change(save, NOT_SAVED, () => this.history.goBack());
  }
}

/**
 * May stand below the class because it is read when somebody saves, long after the module has been
 * evaluated.
 */
const NOT_SAVED = errorPopup('The appraisal could not be saved. Please try again.');
