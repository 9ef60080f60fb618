import { CurrencyPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { addIcons } from 'ionicons';
import { desktopOutline, helpCircleOutline, peopleOutline } from 'ionicons/icons';
import type {
  EposMatch,
  UnmatchedEpos,
  UnmatchedEposId,
} from '../../../../../common/cash/checkout-records';
import { CashoutService } from '../../../../../common/cash/cashout.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { MomentFormatPipe } from '../../../../core/format/display.pipes';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { ChosenDay } from '../chosen-day';
import { matchingChoices } from './unmatched-employees';
import { UnmatchedHelp } from './unmatched-help';

addIcons({ desktopOutline, helpCircleOutline, peopleOutline });

/** The tills name people by ids of their own: whose are those that nobody knows? */
@Component({
  selector: 'unmatched-sales',
  imports: [
    ChoiceField,
    CurrencyPipe,
    IonButton,
    IonIcon,
    IonModal,
    MomentFormatPipe,
    UnmatchedHelp,
  ],
  templateUrl: './unmatched-sales.view.html',
  styleUrls: ['../amounts.css', './unmatched-sales.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnmatchedSales {
  private readonly client = inject(CashoutService);
  private readonly day = inject(ChosenDay);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  readonly unmatched = input.required<UnmatchedEpos>();
  /** What was chosen is saved. */
  readonly matched = output();
  readonly cancelled = output();

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly isHelpOpen = signal(false);
  protected readonly choices = computed(() => matchingChoices(this.unmatched()));
  /** The choice for each id of the tills. */
  private readonly taken = signal<Readonly<Record<string, string>>>({});

  protected choiceFor({ eposId }: UnmatchedEposId) {
    const id = this.taken()[eposId] ?? '';
    return this.choices().find((choice) => choice.id === id)!;
  }

  protected choose({ eposId }: UnmatchedEposId, id: string): void {
    this.taken.update((taken) => ({ ...taken, [eposId]: id }));
  }

  protected async saveMatchedEposIds(): Promise<void> {
    if (this.dialogs.loading()) return;
    const matches = (this.unmatched().unmatchedSessions ?? []).flatMap((entry) => {
      const { employee } = this.choiceFor(entry);
      return employee ? [{ entry, employee }] : [];
    });
    const isDone =
      !matches.length || (await this.work.cover(() => this.save(matches), 'Updating EPOS Users'));
    if (this.work.isOver) return;
    if (isDone) this.matched.emit();
    else this.work.say(NOT_SAVED);
  }

  private async save(matches: EposMatch[]): Promise<boolean> {
    const { companyId } = this.day;
    const date = this.day.businessDate()!;
    try {
      await this.client.matchEposIds(companyId, date, matches);
      return true;
    } catch {
      // The answer may have been lost; ids that are matched already would be refused from now on.
      const left = await this.client.getUnmatched(companyId, date).catch(() => null);
      const ids = left?.unmatchedSessions?.map(({ eposId }) => eposId);
      return !!left && !matches.some(({ entry }) => ids?.includes(entry.eposId));
    }
  }
}

const NOT_SAVED = errorPopup('The employees could not be saved. Please try again.');
