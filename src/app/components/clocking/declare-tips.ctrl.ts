/*
 * Takes the day's tips from whoever has clocked out, has the service compare them with the charged
 * ones, and declares them. An under-declared amount leads either back to the field or to a
 * manager, who signs and confirms the figure; both ways to a declaration end in the same save. The
 * typed text is the single source of the amount, so steps that change the figure write it there
 * first. Because each wait may outlast the visit, the code asks whether the screen is still shown
 * before it opens a further dialog or navigates.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { StateService } from '@uirouter/core';
import { CLOCKING_PATIENCE } from '../../../common/clocking/clocking.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { TipsService } from '../../../common/tips/tips.service';
import { inTime } from '../../core/async/in-time';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { fullName } from '../../core/format/full-name';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { type CompanySetting, CompanySettings } from '../../core/server/company-settings.service';
import { AS_THEMSELVES } from '../../core/session/hand-back';
import { selectText } from '../../core/widgets/fields/select-text';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { type Employee, EmployeeService } from '../../domain/employees/employee.service';
import { PersonPhoto } from '../../domain/employees/person-photo';
import { SignoffService } from '../../domain/sign-off/signoff.service';
import { ConfirmedTips } from './confirmed-tips';
import { tipAmountIn, unclearTips } from './tip-amount';
import {
  amountWarning,
  attemptsLeft,
  isCheckOn,
  type TipLimits,
  USUAL_LIMITS,
  wholeNumberOf,
} from './tip-limits';
import { mayReEnter, MUST_BE_SIGNED } from './under-declaration';

const CHECKING = 'Checking your charged tips';
const NOT_DECLARED = 'Error declaring tips';

/** Whoever has clocked out declares the tips of the day. */
@Component({
  selector: 'declare-tips',
  imports: [IonButton, IonContent, IonHeader, IonInput, IonTitle, IonToolbar, PersonPhoto],
  templateUrl: './declare-tips.view.html',
  styleUrl: './declare-tips.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeclareTipsController {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly settings = inject(CompanySettings);
  private readonly employees = inject(EmployeeService);
  private readonly tips = inject(TipsService);
  private readonly signoff = inject(SignoffService);
  private readonly confirmedTips = inject(ConfirmedTips);
  private readonly dialogs = inject(Dialogs);

  private readonly companyId = this.storage.get('currentCompanyId') ?? '';
  private readonly personId = this.storage.get('currentPersonId') ?? '';
  private readonly limits = signal(USUAL_LIMITS);
  /**
   * Requested on arrival, so the list is usually there when a sign-off is needed. The initialiser
   * uses the employee service and the company id, so it has to stay below both.
   */
  private managers = this.readManagers();
  private authorisedBy: Employee | null = null;
  /**
   * Sent along with the declaration: each amount found under-declared, in order, and then the
   * figure confirmed by a manager, if valid.
   */
  private readonly previousAttempts: (number | null)[] = [];
  /**
   * Stays true for the rest of the visit, also after a poll that failed.
   */
  private hasRePolledPayments = false;
  private isBusy = false;

  protected readonly employee = this.employees.getEmployee(this.personId).value;
  protected readonly lastClockedSection = this.here.params['clockedSection'] as string | null;
  protected readonly amountText = signal('');
  private readonly tipAmount = computed(() => tipAmountIn(this.amountText()));
  protected readonly warning = computed(() => amountWarning(this.limits(), this.tipAmount()));
  protected readonly badAttempts = signal(0);
  protected readonly errors = signal<readonly string[]>([]);
  protected readonly selectText = selectText;

  constructor() {
    // Whoever has clocked out is done at the clock: what is known of them there is out of date.
    inject(PersonAtTablet).leave();
    // Each setting replaces its own part of the usual limits when it arrives, in whatever order
    // that is. Until then, and after a failed read, the usual value counts.
    this.readLimit('TIP_DECLARATION_CHECK_CHARGED_TIPS', (s) => ({ isChecked: isCheckOn(s) }));
    this.readLimit('TIP_DECLARATION_MAX_ATTEMPTS', (s) => ({ maxAttempts: wholeNumberOf(s) }));
    this.readLimit('DECLARE_TIPS_MAX_VALUE', (s) => ({ maximum: wholeNumberOf(s) }));
    this.readLimit('DECLARE_TIPS_MIN_VALUE', (s) => ({ minimum: wholeNumberOf(s) }));
  }

  protected onTipChange(text: string): void {
    this.amountText.set(text);
    this.judge();
  }

  protected declareTips(): Promise<void> {
    return this.once(async () => {
      // Nobody has under-declared whose figure could be either of two.
      if (unclearTips(this.amountText())) return;
      if (this.limits().isChecked) await this.checkForUnderDeclaration();
      else await this.saveDeclaration();
    });
  }

  protected cancelTipDeclaration(): Promise<void> {
    return this.once(async () => {
      const question = {
        title: 'Cancel Tip Declaration',
        text: 'Are you sure\nthis will declare zero tips?',
      };
      if (!(await this.dialogs.confirm(question, { no: 'No', yes: 'Yes' }))) return;
      // Where nothing is checked, cancelling sends nothing and just leaves.
      if (!this.limits().isChecked) return this.leave();
      // The check and the save take their amount from the text, so zero has to be written there.
      this.amountText.set('0');
      // True covers a saved zero, and also a zero found under-declared, after which the person may
      // be back at the field. Only a service that failed leads on to the alert.
      if (await this.checkForUnderDeclaration()) return;
      // Whoever is next needs the tablet, with a network or without.
      await this.dialogs.alert(errorPopup(NOTHING_DECLARED));
      this.leave();
    });
  }

  /** False when the service could not be asked or told; so do the others. */
  private async checkForUnderDeclaration(): Promise<boolean> {
    // Kept for the whole check, so the attempt recorded below is the amount that the service
    // judged, whatever is typed meanwhile.
    const amount = this.tipAmount();
    const progress = signal(CHECKING);
    const uncover = this.dialogs.showLoading(progress);
    try {
      // The await keeps the loading cover up until the save is done; without it, finally would
      // lift the cover as soon as the save had started.
      if (!(await this.isUnderDeclared(amount, progress))) return await this.saveDeclaration();
    } catch (error) {
      this.errors.update((errors) => [...errors, (error as Error).message]);
      return false;
    } finally {
      uncover();
    }
    // The person has left, so nothing is counted or asked; true keeps the caller from reporting a
    // failure.
    if (!this.here.shown()) return true;
    // Counted before the choice is offered, because the number left depends on it: of 3 attempts,
    // 2 are left after the first.
    this.badAttempts.update((count) => count + 1);
    this.previousAttempts.push(amount);
    return (await this.choosesSignoff()) ? this.displayManagerSignoff() : true;
  }

  /** At first the service may only lack the latest payments, and is asked once a visit to read them. */
  private async isUnderDeclared(
    amount: number | null,
    progress: { set(text: string): void },
  ): Promise<boolean> {
    // Asked up to twice per attempt, before and after the poll. A failure surfaces as an error
    // with the text to be shown.
    const check = () => orSay(NOT_DECLARED, this.tips.isUnderDeclared(this.personId, amount));
    if (!(await check())) return false;
    if (this.hasRePolledPayments) return true;
    // Set before the poll starts, so a failing poll is not tried again; the next attempt relies on
    // the check alone.
    this.hasRePolledPayments = true;
    progress.set(`${CHECKING}\nRepolling payments`);
    await orSay('Error repolling payments', this.tips.pollPayments(this.companyId));
    return check();
  }

  private async choosesSignoff(): Promise<boolean> {
    // With attempts left the person may choose between another try and the manager. At 0 the alert
    // offers the manager alone, and the answer is always true.
    const left = attemptsLeft(this.limits(), this.badAttempts());
    if (left > 0) {
      return this.dialogs.confirm(mayReEnter(left), { no: 'Re-enter', yes: 'Manager Signoff' });
    }
    await this.dialogs.alert(MUST_BE_SIGNED, 'Manager Signoff');
    return true;
  }

  private async displayManagerSignoff(): Promise<boolean> {
    const uncover = this.dialogs.showLoading();
    // A null list means that the first read failed, so it is read once more, and the new promise
    // is stored for a later sign-off.
    const managers = (await this.managers) ?? (await (this.managers = this.readManagers()));
    uncover();
    if (!this.here.shown()) return true;
    if (!managers) {
      await this.dialogs.alert(errorPopup(NO_MANAGERS));
      return true;
    }
    const manager = await this.signoff.sign({
      title: 'Under-Declared Tips Signoff',
      message: `${fullName(this.employee())} is declaring total take-home tips of ${this.tipAmount() ?? ''}`,
      employees: managers,
    });
    // Without a signature nothing is declared, and the person stays with the amount as typed.
    if (!manager || !this.here.shown()) return true;
    this.authorisedBy = manager;
    const figure = await this.confirmedTips.ask(this.tipAmount());
    if (!this.here.shown()) return true;
    // The save reads the text again, so the manager's figure has to go there first. An unreadable
    // figure empties the field, and the save then stops with a fault.
    this.amountText.set(figure === null ? '' : String(figure));
    if (this.validAmount() !== null) this.previousAttempts.push(figure);
    return this.saveDeclaration();
  }

  private async saveDeclaration(): Promise<boolean> {
    const amount = this.validAmount();
    this.judge();
    // True although nothing was saved: the fault is in the amount and already on the screen, not
    // in the service.
    if (amount === null) return true;
    const uncover = this.dialogs.showLoading();
    try {
      await this.tips.declare({
        employeeId: this.personId,
        amount,
        authorisedBy: this.authorisedBy?.id ?? null,
        previousAttempts: this.previousAttempts,
      });
    } catch {
      // The text and the attempts stay, so the person can tap again.
      this.errors.set([NOT_DECLARED]);
      return false;
    } finally {
      uncover();
    }
    this.leave();
    return true;
  }

  /**
   * Runs on each change and again on saving. '1,500' gets the text about its two readings, '-1'
   * gets the general one, and a valid amount clears the errors, also those of an earlier failed
   * request.
   */
  private judge(): void {
    const fault = unclearTips(this.amountText()) || INVALID;
    this.errors.set(this.validAmount() === null ? [fault] : []);
  }

  /**
   * Zero is a valid declaration; negative and unreadable amounts give null.
   */
  private validAmount(): number | null {
    const amount = this.tipAmount();
    return amount !== null && amount >= 0 ? amount : null;
  }

  /** Somebody else may be at the tablet by now. */
  private leave(): void {
    if (!this.here.shown()) return;
    if (this.here.params['src'] === 'CLOCK') void this.states.go('lockScreen');
    else void this.states.go('tab.home', {}, AS_THEMSELVES);
  }

  /** Null when they could not be read. */
  private async readManagers(): Promise<readonly Employee[] | null> {
    // Failures are caught here because the promise may lie unused for a long time, and a rejection
    // that nobody handles would surface as an error.
    try {
      const managers = this.employees.getManagerEmployees(this.companyId);
      return (await inTime(managers, CLOCKING_PATIENCE))?.data ?? null;
    } catch {
      return null;
    }
  }

  /**
   * Merges into the current limits rather than a copy taken earlier, so settings that arrive one
   * after another do not undo each other.
   */
  private readLimit(key: string, limit: (setting: CompanySetting | null) => Partial<TipLimits>) {
    this.settings.getSettingPromise(this.companyId, key).then(
      (setting) => this.limits.update((limits) => ({ ...limits, ...limit(setting) })),
      () => undefined,
    );
  }

  /**
   * Declaring and cancelling share the flag, so neither can start while the other still runs,
   * dialogs included. A tap in that time does nothing.
   */
  private async once(work: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    await work();
    this.isBusy = false;
  }
}

/**
 * Declared below the class but read only in methods that run after the module has loaded, so the
 * values are there in time.
 */
const INVALID = 'Invalid tip amount';
const NO_MANAGERS = 'The managers could not be loaded. Please try again.';
const NOTHING_DECLARED = 'The service could not be reached. No tips were declared.';

/**
 * Swaps whatever the request failed with for a text meant for the screen, which
 * checkForUnderDeclaration adds to the errors.
 */
async function orSay<T>(text: string, work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch {
    throw new Error(text);
  }
}
