/*
 * Runs the screen on which a new employee is entered, either in one short form or in a wizard of
 * several steps. When it opens, a setting of the outlet decides the view, and then the option
 * lists for the forms on show are loaded. Both ways of saving validate first, turn their entries
 * into one record and pass it to the same save, which leaves for the staff list once the record is
 * stored. Changing the view neither copies nor clears entries.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  businessOutline,
  cashOutline,
  checkmarkOutline,
  idCardOutline,
  informationCircleOutline,
  medkitOutline,
} from 'ionicons/icons';
import type { NewEmployee } from '../../../../../common/employees/employee-records';
import { RequestFailure } from '../../../../../common/http/server-http';
import { Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { isRefusal, refusalText } from '../../../../core/server/refusal';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { FilterButton } from '../../../../core/widgets/filter-button/filter-button';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { basicEmployee } from './basic-employee';
import { EmployeeOptions } from './employee-options';
import { basicFields } from './entry-field';
import { EntryForm } from './entry-form';
import { EntryInputs } from './entry-inputs';
import { NewEmployees } from './new-employees';
import { PAY_RATES, VISA, Wizard } from './wizard';

// The wizard's tabs refer to these icons by name, such as "medkit-outline" for medkitOutline, so
// an icon that is added to a tab has to be registered as well.
addIcons({
  arrowBackOutline,
  businessOutline,
  cashOutline,
  checkmarkOutline,
  idCardOutline,
  informationCircleOutline,
  medkitOutline,
});

type ViewMode = 'basic' | 'advanced';

/** Adds somebody to the current outlet, with a short form or in the steps of a wizard. */
@Component({
  selector: 'new-employee',
  imports: [
    EntryInputs,
    FilterButton,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonBadge,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonToggle,
    NotLoaded,
  ],
  providers: [EmployeeOptions, NewEmployees, ScreenWork],
  templateUrl: './new-employee.view.html',
  styleUrl: './new-employee.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffAddEditEmployeeCtrl {
  /**
   * Provided by the component, so each opening of the screen gets a new one. It remembers what the
   * last try has sent, which must not carry over to the next person.
   */
  private readonly newEmployees = inject(NewEmployees);
  private readonly settings = inject(CompanySettings);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly showFault = faultFinder();
  private readonly content = viewChild.required(IonContent);

  /**
   * Has to stay above both forms: field initializers run in order, and the forms take isRequired
   * from it. That function is handed over on its own, so it can't rely on being called on the
   * service.
   */
  protected readonly options = inject(EmployeeOptions);
  /** Each view has entries of its own. */
  protected readonly basicForm = new EntryForm(basicFields, this.options.isRequired);
  /**
   * The day is read once, so a screen that stays open past midnight keeps the day on which it was
   * opened.
   */
  protected readonly wizard = new Wizard(inject(Clock).today(), this.options.isRequired);
  protected readonly PAY_RATES = PAY_RATES;
  protected readonly VISA = VISA;

  /** Null until the outlet's usual one is known. */
  protected readonly viewMode = signal<ViewMode | null>(null);
  /**
   * While the mode is still null, neither view is marked as chosen.
   */
  protected readonly views = computed(() =>
    (['basic', 'advanced'] as const).map((mode) => ({
      text: mode === 'basic' ? 'Basic View' : 'Advanced View',
      isChosen: this.viewMode() === mode,
      tapped: () => this.popoverItemClick(mode),
    })),
  );

  constructor() {
    // Watches both views, not just the open one, because entries in the hidden view would be lost
    // too.
    askAboutChanges(() => [this.basicForm.entries(), this.wizard.entries()]);
    void this.initController();
  }

  /** Also reads again what could not be read. */
  protected async loadOptions(): Promise<void> {
    const isBasic = this.viewMode() === 'basic';
    await this.options.load(isBasic ? [this.basicForm] : this.wizard.currentForms());
  }

  protected nextTab(): void {
    if (this.wizard.nextTab()) this.showTab();
    else this.showFault();
  }

  protected tabItemClick(id: number): void {
    // The step being left is not tested here. Wizard.validate goes through the steps again before
    // the save.
    this.wizard.currentTab.set(id);
    this.showTab();
  }

  protected saveBasicForm(): void {
    if (!this.basicForm.validate()) return this.showFault();
    void this.save(basicEmployee(this.basicForm, this.options.outletId));
  }

  protected saveAdvancedForm(): void {
    // A failed validate has already opened the first wrong step when showFault runs.
    if (!this.wizard.validate()) return this.showFault();
    void this.save(this.wizard.employee(this.options.outletId));
  }

  /** The router's own promise: who was asked and stays leaves no error behind. */
  protected goBack(): Promise<unknown> {
    // Replaces the history entry, so the browser's back button does not return to the form that
    // was just left.
    return this.states.go('tab.staffList', {}, { location: 'replace' });
  }

  private async initController(): Promise<void> {
    await this.work.cover(async () => {
      // The mode has to be set before the options are loaded: loadOptions takes null for the
      // wizard and would read the lists of its first step.
      this.viewMode.set((await this.opensWizard()) ? 'advanced' : 'basic');
      await this.loadOptions();
    });
  }

  private popoverItemClick(mode: ViewMode): void {
    this.viewMode.set(mode);
    void this.loadOptions();
  }

  /** An answer without a value opens the short form, as "false" does; an empty value doesn't. */
  private async opensWizard(): Promise<boolean> {
    const key = 'DEFAULT_ADVANCE_ADD_WIZARD_IN_WEB_UI';
    const setting = this.settings.getSetting(this.options.outletId, key);
    // Turns a failed read into false instead of an exception, so the screen still opens, with the
    // short form.
    const isRead = await setting.$promise.then(
      () => true,
      () => false,
    );
    const { value } = setting.value();
    // Compares with the exact text: "true", "0" and "False" all open the wizard.
    return isRead && value !== undefined && value !== 'false';
  }

  private async save(employee: NewEmployee): Promise<void> {
    const create = async () => {
      const isAsEntered = await this.newEmployees.create(employee);
      // Not an error, since the person is stored, so the screen is left as after any other save.
      // The alert is not awaited, and leaving does not depend on its being closed.
      if (!isAsEntered) void this.dialogs.alert(SAVED_BEFORE);
    };
    await this.work.change(create, notSaved, () => this.goBack());
  }

  /**
   * Callers change the current tab first, because loadOptions reads the forms of the step that is
   * open by then.
   */
  private showTab(): void {
    // It may have a button where the finger is.
    guardFromDoubleTap();
    void this.content().scrollToTop();
    void this.loadOptions();
  }
}

/**
 * A refusal is shown in the server's words, with a general text to fall back on. After any other
 * failure it is unknown whether the post came through, so the text asks for another try. The log
 * gets just the status, 0 if there is none, and nothing about the person.
 */
function notSaved(failure: unknown): PopupOptions {
  console.warn(`New employee: status ${failure instanceof RequestFailure ? failure.status : 0}`);
  return errorPopup(isRefusal(failure) ? refusalText(failure, NOT_SAVED) : NOT_ANSWERED);
}

const NOT_SAVED = 'The employee could not be saved.';
const NOT_ANSWERED =
  'The server has not said whether the employee is saved. Please try again: nobody is added twice.';
/**
 * For example, the first try is stored but its answer is lost, then a bank account is entered and
 * saved again. The earlier record is found, so nothing is posted and the account is still missing
 * from it.
 */
const SAVED_BEFORE = {
  title: 'Saved Before',
  text: 'An earlier try has already saved this employee. What you have entered since then is missing: please add it to the record.',
};
