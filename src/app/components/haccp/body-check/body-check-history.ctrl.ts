import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { isTrue, numberIn } from '../../../core/database/rows';
import { AppLocale } from '../../../core/format/app-locale';
import { userLocaleDate } from '../../../core/format/locale-dates';
import { FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import type { BodyCheck } from '../../../domain/haccp/body-check-sql.service';
import { CheckHistory, type HistoryEntry } from '../check-history';
import { HaccpBodyCheckService } from './haccp-body-check.service';

/** The body temperatures of one person, or of all customers, taken on this device. */
@Component({
  selector: 'body-check-history',
  imports: [CheckHistory, FrameTitle],
  templateUrl: './body-check-history.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HaccpBodyCheckHistoryCtrl {
  private readonly locale = inject(AppLocale);
  private readonly person = inject(CURRENT_SCREEN).params as {
    employeeId: string | null;
    employeeName: string | null;
  };

  protected readonly employeeName = this.person.employeeName;
  protected readonly search = new ListSearch();
  protected readonly checkHistory = signal<readonly BodyCheck[]>([]);
  protected readonly entryOf = (check: BodyCheck): HistoryEntry => ({
    title: check.employeeName ?? '',
    compliant: isTrue(check.compliant),
    time: numberIn(check.created),
    date: userLocaleDate(this.locale.getLocale(), check.created),
    action: check.actionDescription,
    note: check.note,
  });

  constructor() {
    // Unreadable, they stay out.
    inject(HaccpBodyCheckService)
      .getEmployeeBodyChecks(this.person.employeeId ?? '')
      .then(
        (checks) => this.checkHistory.set(checks),
        () => undefined,
      );
  }
}
