import { inject, Injectable } from '@angular/core';
import { CLOCKING_PATIENCE } from '../../../common/clocking/clocking.service';
import { type RequestFailure, ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { TrackService } from '../../core/log/track.service';
import { connectionProblem } from '../../core/server/connection-problem';
import { ServerService } from '../../core/server/server.service';

/** What became of a PIN that was typed. */
export interface PinResult {
  /** "SUCCESS" or "ERROR"; any other settles nothing. */
  result?: string;
  /** The service's own words about a wrong PIN. */
  payload?: string | null;
  /** Why the PIN could not be checked. */
  problem?: string;
  /** Only a new sign-in helps. */
  sessionEnded?: boolean;
  /** The device has judged, for the service could not be reached. */
  isFromDevice?: boolean;
}

/** Tells whether a PIN is a person's: the service does, or, when it cannot be reached, the device. */
@Injectable({ providedIn: 'root' })
export class PinVerification {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly storage = inject(LocalStorageService);
  private readonly track = inject(TrackService);

  async verify(
    personId: string,
    pin: string,
    isKnownHere: (pin: string) => boolean | Promise<boolean>,
  ): Promise<PinResult> {
    this.log('Get pass code called', '', 61);
    let result: PinResult;
    try {
      result = await this.ask(personId, pin);
    } catch (failure) {
      const { data, status } = failure as RequestFailure;
      this.log('Error to verify pin!', JSON.stringify(data), 68);
      result =
        sessionEnd(data) ??
        (!isPage(status) && (await this.isConnected())
          ? notChecked(data)
          : resultOf(await isKnownHere(pin)));
    }
    this.log('Verify pin status!', JSON.stringify(result), 105);
    return result;
  }

  private async ask(personId: string, pin: string): Promise<PinResult> {
    const { accessToken } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const { data } = await this.http.get<PinResult | null>(
      `${this.server.getServerURL()}security/verifyPIN`,
      {
        params: { personId, pin },
        headers: { access_token: accessToken ?? '' },
        timeout: CLOCKING_PATIENCE,
      },
    );
    return { result: data?.result, payload: data?.payload };
  }

  private async isConnected(): Promise<boolean> {
    const isGood = !connectionProblem(await this.server.checkConnection());
    if (isGood) this.log('Connection status ok!', '', 85);
    else this.log('Connection status not ok!', '', 73);
    return isGood;
  }

  private log(what: string, content: string, line: number): void {
    this.track.info('Pin Entry', what, content, line);
  }
}

/** Success, but not the service's: a network that wants a sign-in of its own answers everything with its page. */
function isPage(status: number): boolean {
  return status >= 200 && status < 300;
}

function resultOf(isRight: boolean): PinResult {
  return { result: isRight ? 'SUCCESS' : 'ERROR', isFromDevice: true };
}

type Refusal = { message?: string; exceptionCode?: number; exceptionConstant?: string } | null;

function sessionEnd(refusal: Refusal): PinResult | null {
  if (refusal?.exceptionCode !== 3 || refusal.exceptionConstant !== 'INVALIDATED') return null;
  const problem = refusal.message || 'Token has expired please login again!';
  return { result: 'ERROR', problem, sessionEnded: true };
}

function notChecked(refusal: Refusal): PinResult {
  const problem = refusal?.message || 'Connection error please try again!';
  const sessionEnded = problem.toLowerCase() === 'no login token in request';
  return { result: 'ERROR', problem, sessionEnded };
}
