/*
 * Lets the user choose an outlet, a count type and two counts, and compares those counts through
 * countedProducts. A change of outlet or type goes to selectReport, which fetches the counts to
 * offer; chooseCount records the picks, and viewReport loads both counts and fills products. The
 * two kinds of request share one guard, reads, so starting either outdates whatever ran before.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import type { CountHeader, CountType } from '../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../common/user-info';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { AppLocale } from '../../../core/format/app-locale';
import { convertToTrueDate, userLocaleDate } from '../../../core/format/locale-dates';
import { FrameTitle } from '../../../core/frame/title-bar';
import { AppTranslateService } from '../../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { LongList } from '../../../core/widgets/long-list';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';
import { type CountedProduct, countedProducts } from './counted-products';

/**
 * All are optional: a new outlet or type leaves both counts out until they are picked again.
 */
interface Choices {
  outlet?: string;
  countType?: string;
  openingCount?: string;
  closingCount?: string;
}

/** Puts two submitted counts of an outlet side by side. */
@Component({
  selector: 'inventory-report',
  imports: [ChoiceField, FrameTitle, IonButton, IonContent, LongList, OutletSelect],
  templateUrl: './inventory-report.view.html',
  styleUrls: ['../../../core/widgets/figures.css', './inventory-report.view.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryReportCtrl {
  private readonly client = inject(InventoryCountClient);
  private readonly dialogs = inject(Dialogs);
  private readonly user = inject(LocalStorageService).getObject<Partial<UserInfo>>('userInfo');
  private readonly words = inject(AppTranslateService).translations;
  private readonly locale = inject(AppLocale);
  private readonly screen = inject(DestroyRef);
  private readonly reads = new LatestRun();

  /**
   * The names are keys of Choices, and "as const" keeps them as the literal types that chooseCount
   * accepts.
   */
  protected readonly countChoices = [
    { name: 'openingCount', label: 'Opening Count' },
    { name: 'closingCount', label: 'Closing Count' },
  ] as const;
  protected readonly outlets = inject(OutletChoice).allowed();
  protected readonly countTypes = signal<readonly CountType[]>([]);
  /** The counts to choose from; null until they are known. */
  protected readonly counts = signal<readonly CountHeader[] | null>(null);
  /**
   * The outlet is undefined if none is allowed. This field and counts have to stand above
   * answered, whose initializer reads them.
   */
  protected readonly selected = signal<Choices>({ outlet: this.outlets.at(0)?.id });
  /** The choices that were answered last, and the counts that they offered. */
  private answered = { selected: this.selected(), counts: this.counts() };
  /** Null until the report is asked for. */
  protected readonly products = signal<readonly CountedProduct[] | null>(null);

  constructor() {
    // Runs outside the reads guard, so choosing an outlet meanwhile does not discard the types.
    this.client.countTypes(this.user.corporateId ?? '').then(
      (types) => this.countTypes.set(types),
      () => this.failed('Error Downloading Types', 101),
    );
  }

  /** Offers the counts of an outlet and a type. When they cannot be read, the earlier choice comes back with its counts. */
  protected async selectReport({ outlet, countType }: Choices): Promise<void> {
    const isLatest = this.reads.start();
    // Saved only while counts are known. If the outlet changes twice in quick succession, counts
    // is null at the second change, so answered keeps the choice from before the first one instead
    // of a choice that was never answered.
    if (this.counts()) this.answered = { selected: this.selected(), counts: this.counts() };
    // Leaves out the opening and closing count, as they belong to the former outlet and type.
    this.selected.set({ outlet, countType });
    this.counts.set(null);
    this.products.set(null);
    try {
      const counts = await this.client.counts(outlet ?? '', countType);
      if (isLatest()) this.counts.set(counts);
    } catch {
      // An outdated failure must neither undo the newer choice nor raise an alert.
      if (!isLatest()) return;
      // Brings back the picked counts along with the outlet and type. The report itself stays null
      // and has to be asked for again. If no counts were ever known, this returns to the selection
      // at the start.
      this.selected.set(this.answered.selected);
      this.counts.set(this.answered.counts);
      this.failed('Error Downloading Counts', 102);
    }
  }

  /**
   * A given time wins over the before-trading wording. With neither, moment is empty and trim
   * removes the space left after the date. The arrow function keeps its this when it is passed on
   * by itself.
   */
  protected readonly whenCounted = (count: CountHeader) => {
    const { countDate, countedDateTimeString: time, beforeTrading } = count;
    const locale = this.locale.getLocale();
    const beforeTrade = beforeTrading ? localizationTranslate(this.words(), 'BEFORET') : '';
    const moment = time ? userLocaleDate(locale, time, 'LT') : beforeTrade;
    return `${convertToTrueDate(locale, countDate)} ${moment}`.trim();
  };

  protected chooseCount(name: 'openingCount' | 'closingCount', countId: string): void {
    this.selected.update((selected) => ({ ...selected, [name]: countId }));
    // The report on screen was made from the former pair of counts, so it is taken away.
    this.products.set(null);
  }

  protected async viewReport(openingCount: string, closingCount: string): Promise<void> {
    // Choosing another outlet or type outdates this run, which keeps the old report from appearing
    // under the new choice.
    const isLatest = this.reads.start();
    const hideLoading = this.dialogs.showLoading();
    try {
      // Both counts are requested at the same time, and one failure is enough to give up the
      // report.
      const [opening, closing] = await Promise.all([
        this.client.count(openingCount),
        this.client.count(closingCount),
      ]);
      if (isLatest()) this.products.set(countedProducts(opening.countLines, closing.countLines));
    } catch {
      if (isLatest()) this.failed('Error Downloading Counts', 102);
    } finally {
      // Stands in finally so that the loading display also goes away after a failure or an
      // outdated run.
      hideLoading();
    }
  }

  private failed(title: string, code: number): void {
    // Needed because a request can fail after the user has left the screen, and the alert would
    // then appear over another one.
    if (this.screen.destroyed) return;
    void this.dialogs.alert({ title, text: `Please try again.\nError Code: ${code}` });
  }
}
