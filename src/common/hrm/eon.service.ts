import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import { restResource } from '../rest-resource';
import type { CheckedShiftTimes, RosterEON, TypedShiftTimes } from './end-of-night-records';

/** The end of night of an outlet, for the superseded screens. */
export const EON = restResource<RosterEON>('hrm/endOfNight/:companyId', 'companyId');

/** The answer, with the very shift that it is for. */
export interface ShiftCheckReply<T> {
  data: CheckedShiftTimes;
  config: { shift: T };
}

/** Has the service read what a manager typed for a shift of the end of night. */
@Injectable({ providedIn: 'root' })
export class EONService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The typed times; the service proposes their breaks. */
  check<T extends TypedShiftTimes>(employeeId: string, shift: T): Promise<ShiftCheckReply<T>> {
    const { userConfirmedTimes: shiftText } = shift;
    return this.ask('validateShift', { employeeId, shiftText }, shift);
  }

  /** The typed breaks, in minutes, with the times that they belong to. */
  updateBreaks<T extends TypedShiftTimes>(
    employeeId: string,
    shift: T,
  ): Promise<ShiftCheckReply<T>> {
    const { userConfirmedTimes: shiftText, userConfirmedBreaks: breaks } = shift;
    return this.ask('checkShift', { employeeId, shiftText, breaks }, shift);
  }

  private async ask<T>(path: string, typed: object, shift: T): Promise<ShiftCheckReply<T>> {
    const url = this.api.getUrl(`hrm/endOfNight/${path}`);
    const { data } = await this.http.post<CheckedShiftTimes>(url, typed);
    return { data, config: { shift } };
  }
}
