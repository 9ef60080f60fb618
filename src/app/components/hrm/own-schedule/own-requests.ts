import { inject, Injectable, signal } from '@angular/core';
import type { RequestedShift, ShiftRequest } from '../../../../common/hrm/shift-request-records';
import { ShiftRequestService } from '../../../../common/hrm/shift-request.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';

/** What the person has asked about shifts, and what there is to ask for. */
@Injectable()
export class OwnRequests {
  private readonly client = inject(ShiftRequestService);
  private readonly loads = new LatestRun();

  readonly currentPersonId = inject(LocalStorageService).get('currentPersonId') ?? '';
  /** Both are of the same moment. Null until they are known. */
  readonly known = signal<{
    personShiftRequests: readonly ShiftRequest[];
    availableShifts: readonly RequestedShift[];
  } | null>(null);
  readonly failed = signal(false);

  async load(): Promise<void> {
    const isLatest = this.loads.start();
    const answer = await Promise.all([
      this.client.getOfPerson(this.currentPersonId),
      this.client.getMyAvailableShifts().then((shifts) => this.stillThere(shifts)),
    ]).catch(() => null);
    if (!isLatest()) return;
    this.failed.set(!answer);
    if (!answer) return;
    const [personShiftRequests, availableShifts] = answer;
    this.known.set({ personShiftRequests, availableShifts });
  }

  /** The list can name shifts that the service does not have any more. */
  private async stillThere(shifts: readonly RequestedShift[]): Promise<RequestedShift[]> {
    const details = await Promise.all(shifts.map((shift) => this.shiftDetails(shift)));
    return shifts.filter((_, place) => details[place]);
  }

  /** Null for a shift that cannot be read. */
  shiftDetails({
    shiftType,
    shiftId,
  }: Pick<RequestedShift, 'shiftType' | 'shiftId'>): Promise<RequestedShift | null> {
    return this.client.getShiftDetails(shiftType, shiftId).catch(() => null);
  }
}
