import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { StateService } from '@uirouter/core';
import { DeviceFacts } from '../../../platform/ports';
import { Clock } from '../../core/clock';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { listen } from '../../core/event-bus';
import { ConvertLocalDateToUserLocalePipe } from '../../core/format/display.pipes';
import { isCalendarDay } from '../../core/format/local-day';
import { FrameTitle } from '../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import { DashboardFormat } from '../../core/widgets/dashboard/dashboard-format';
import { DASHBOARD_PANELS } from '../../core/widgets/dashboard/dashboard-panels';
import { ChoiceField } from '../../core/widgets/fields/choice-field';
import { ODSService } from './ods.service';
import { panelViews } from './panel-views';
import { SummaryContext } from './summary-context';
import { inOrderOf } from '../../core/format/in-order-of';

type DateInput = Pick<HTMLIonInputElement, 'value'>;

/** Milliseconds without a key, after which a day counts as typed. */
const TYPED = 1500;
const NOT_REGENERATED = 'The report could not be regenerated. Please try again.';

/** How a finished day of one outlet went, in the panels that the service lists for it. */
@Component({
  selector: 'outlet-daily-summary',
  imports: [
    ChoiceField,
    ConvertLocalDateToUserLocalePipe,
    DashboardFormat,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonSpinner,
    LocalizationTranslatePipe,
  ],
  providers: [ScreenWork, SummaryContext, { provide: DASHBOARD_PANELS, useValue: panelViews }],
  templateUrl: './ods.view.html',
  styleUrl: './ods.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ODSController {
  private readonly summaries = inject(ODSService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);

  protected readonly summary = inject(SummaryContext);
  protected readonly companies = this.summary.companyList.toSorted(
    inOrderOf(({ companyName }) => companyName),
  );
  protected readonly maxDate = inject(Clock).today(-1);
  /** There the field has a wheel, and tells every turn of it. */
  private readonly isIOS = inject(DeviceFacts).platform === 'ios';
  protected readonly params = { dashboard: 'ODS', urlPrefix: 'components/ods/' };
  protected readonly regenerateLoading = signal(false);
  private hasRegenerated = false;
  /** Another outlet or day opens: what is tapped meanwhile was meant for that one. */
  private givesWay = false;
  protected isTyping = false;
  private typed: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.typed));
    if (this.summary.company) {
      this.summary.loadReport();
      listen('companyChanged', () => this.summary.loadReport());
    }
    effect(() => {
      if (!this.summary.mainODS.record()?.invalid || this.hasRegenerated) return;
      this.hasRegenerated = true;
      untracked(() => void this.regenerateODS());
    });
  }

  protected async regenerateODS(): Promise<void> {
    if (this.regenerateLoading() || this.givesWay) return;
    this.regenerateLoading.set(true);
    const { companyId, date } = this.summary;
    const answer = await this.work.cover(() => this.summaries.regenerate(companyId, date));
    this.regenerateLoading.set(false);
    if (this.work.isOver) return;
    if (answer?.success) this.summary.loadReport();
    else this.work.say({ text: answer?.message || NOT_REGENERATED });
  }

  protected async selectionChanged(companyId: string, date: string): Promise<void> {
    this.givesWay = true;
    await this.states.go('tab.ods', { companyId, date }).catch(() => undefined);
    this.givesWay = false;
  }

  /** Chosen, a day opens at once; typed, it is another one with each key. */
  protected dateEntered(field: DateInput): void {
    clearTimeout(this.typed);
    if (this.isIOS) return;
    if (!this.isTyping) return this.dateChanged(field);
    if (!isCalendarDay(field.value) || field.value > this.maxDate) return;
    this.typed = setTimeout(() => this.dateChanged(field), TYPED);
  }

  protected dateChanged(field: DateInput): void {
    clearTimeout(this.typed);
    this.isTyping = false;
    const date = String(field.value ?? '');
    // The field tells once more, as it is left, that it has its own day again.
    if (date === this.summary.date) return;
    // Another day shows on a screen of its own.
    field.value = this.summary.date;
    // The field is left with its screen, too: whoever goes back wants no other day.
    if (this.states.transition) return;
    // One that is not over has no summary yet: the latest opens.
    void this.selectionChanged(this.summary.companyId, date <= this.maxDate ? date : '');
  }
}
