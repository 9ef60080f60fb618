/*
 * Reads the upcoming and past absences that a person has asked for, and withdraws one after a
 * confirmation. Both lists are read by the person's id and sorted for display by computed signals.
 * The types are loaded separately, by outlet, and serve only to name the requests. The lists are
 * not changed by a withdrawal, so the caller has to load them again when cancelAbsenceRequest
 * answers true.
 */
import { computed, inject, Injectable } from '@angular/core';
import type { AbsenceRequest, AbsenceType } from '../../../../../common/hrm/absence-records';
import { type AbsencePeriod, AbsenceService } from '../../../../../common/hrm/absence.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { momentFormat } from '../../../../core/format/locale-dates';

/** The absences that the person has asked for. Those that they withdrew are left out. */
@Injectable()
export class OwnAbsences {
  private readonly client = inject(AbsenceService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly personId = inject(LocalStorageService).get('currentPersonId') ?? '';

  /** All types of the outlet: old requests can have one that nobody may take any more. */
  private readonly types = new LoadedList<AbsenceType>();
  readonly upcoming = new LoadedList<AbsenceRequest>();
  readonly past = new LoadedList<AbsenceRequest>();

  /**
   * toSorted makes a copy, so the loaded array keeps its own order. A list that is not loaded yet
   * counts as empty.
   */
  readonly myAbsenceRequests = computed(() => (this.upcoming.entries() ?? []).toSorted(byStart));
  readonly pastAbsenceRequests = computed(() => (this.past.entries() ?? []).toSorted(byStart));

  async loadTypes(outletId: string): Promise<void> {
    await this.types.load(outletId, () => this.client.getCompanyAbsenceTypes(outletId));
  }

  async load(): Promise<void> {
    await Promise.all([this.read(this.upcoming, 'upcoming'), this.read(this.past, 'past')]);
  }

  /**
   * Blank until the types are loaded, and for a type that is not among them; the question in
   * cancelAbsenceRequest then begins with an empty line.
   */
  typeName({ absenceTypeId }: AbsenceRequest): string {
    return this.types.entries()?.find(({ id }) => id === absenceTypeId)?.description ?? '';
  }

  /** False when the person has thought better of it. */
  async cancelAbsenceRequest(request: AbsenceRequest): Promise<boolean> {
    const [from, to] = [request.startDate, request.endDate].map((date) =>
      momentFormat(date, 'MM/DD/YYYY'),
    );
    const text = [
      this.typeName(request),
      `${from} to ${to}`,
      '',
      'Your absence request will be cancelled and you cannot undo this action.',
      'Are you sure you wish to cancel ?',
    ].join('\n');
    const question = { title: 'Drop Absence Request', text };
    if (!(await this.dialogs.confirm(question, { no: 'Back', yes: 'Cancel Request' })))
      return false;
    try {
      await this.work.cover(() => this.client.cancelRequest(this.personId, request.id));
    } catch {
      await this.dialogs.alert({ text: 'DELETE failed!' });
    }
    // True after a failure too: the service may have cancelled the request although its answer was
    // lost, and reading again shows which it is.
    return true;
  }

  /**
   * A request without the cancelledByEmployee flag counts as not withdrawn.
   */
  private read(list: LoadedList<AbsenceRequest>, period: AbsencePeriod): Promise<boolean> {
    return list.load(this.personId, async () => {
      const requests = await this.client.getPersonRequests(this.personId, period);
      return requests.filter(({ cancelledByEmployee }) => !cancelledByEmployee);
    });
  }
}

const byStartDate = inOrderOf(({ startDate }: AbsenceRequest) => startDate);

/** Of those that begin on the same day, the newest first. */
function byStart(a: AbsenceRequest, b: AbsenceRequest): number {
  // The id decides only when the dates compare as 0. It is compared as a number, so of 9 and 10 on
  // the same day 10 comes first; compared as plain text, 9 would.
  return byStartDate(a, b) || b.id.localeCompare(a.id, undefined, { numeric: true });
}
