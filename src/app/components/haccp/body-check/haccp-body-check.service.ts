import { inject, Injectable, signal } from '@angular/core';
import dayjs from 'dayjs/esm';
import type { EmployeeRecord } from '../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../common/employees/employees.service';
import type { TemperatureLimit } from '../../../../common/haccp/haccp-records';
import { HaccpV2Service } from '../../../../common/haccp/haccp-v2.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { inTime } from '../../../core/async/in-time';
import { Clock } from '../../../core/clock';
import { fullName } from '../../../core/format/full-name';
import { TrackService } from '../../../core/log/track.service';
import { EmployeesSqlService } from '../../../domain/employees/employees-sql.service';
import { BodyCheckPosts, isWaiting } from '../../../domain/haccp/body-check-posts';
import { type BodyCheck, BodyCheckSQLService } from '../../../domain/haccp/body-check-sql.service';
import { HaccpReference } from '../../../domain/haccp/haccp-reference';
import type { ComplianceAction } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { BODY_LIMITS, HaccpCommonService } from '../haccp-common.service';
import { firstOfEach, type Judgement, judgementOf, type TakenCheck } from './body-check-rules';

export interface Employee {
  id: string | null;
  /** First and last name, as people search for them. */
  name: string;
}

/** The two come together: a limit without the other would be from another set-up. */
export interface BodyLimits {
  employee: TemperatureLimit;
  customer: TemperatureLimit;
}

/** The body temperature checks on this device, and what taking them needs, with or without a network. */
@Injectable({ providedIn: 'root' })
export class HaccpBodyCheckService {
  private readonly client = inject(HaccpV2Service);
  private readonly staffClient = inject(EmployeesService);
  private readonly checks = inject(BodyCheckSQLService);
  private readonly posts = inject(BodyCheckPosts);
  private readonly staff = inject(EmployeesSqlService);
  private readonly haccp = inject(HACCPService);
  private readonly reference = inject(HaccpReference);
  private readonly common = inject(HaccpCommonService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly track = inject(TrackService);

  private readonly notSynced = signal(false);

  /** Counts the checks stored and those accepted by the service: a list that is shown follows it. */
  readonly changes = this.posts.changes;

  /** Whether the service lacked one of the outlet's checks when they were listed last. */
  readonly hasLocalDataNotSynced = this.notSynced.asReadonly();

  /** The staff of an outlet and those lent to it: as the device knows them, unless `reload` asks the service. */
  async getEmployees(outletId: string, reload = false): Promise<readonly Employee[]> {
    const known = reload ? [] : await this.staff.getEmployees(outletId).catch(() => []);
    const staff = known.length ? known : await this.getRestEmployees(outletId);
    return staff.map((person) => ({ ...person, name: fullName(person) }));
  }

  /** Corrective actions, and those for readings within the limits; in the same order as the staff. */
  async getCorrectiveActions(reload = false): Promise<readonly ComplianceAction[]> {
    await this.common.createTables();
    const known = reload ? [] : await this.haccp.getAllComplianceActions().catch(() => []);
    return known.length ? known : ((await this.reference.downloadComplianceActions()) ?? []);
  }

  /** The service's, or the pair that it gave last; null when it never gave both. */
  async getBodyLimitSettings(): Promise<BodyLimits | null> {
    await this.common.createTables().catch(() => undefined);
    const answer = this.getRestBodyLimits().catch(() => null);
    const known = this.storage.getObject<Partial<BodyLimits>>(BODY_LIMITS);
    if (!known.employee || !known.customer) return answer;
    return (await inTime(answer)) ?? (known as BodyLimits);
  }

  /** Null when a reading is out of its limit and what to do about it cannot be had. */
  async judge(reading: number, limit: TemperatureLimit): Promise<Judgement | null> {
    for (const reload of [false, true]) {
      const actions = await this.getCorrectiveActions(reload).catch(() => []);
      const judgement = judgementOf(reading, limit, actions);
      if (judgement) return judgement;
    }
    return null;
  }

  /** The outlet's newest check of each person, newest first. */
  async getAllBodyRecords(outletId: string): Promise<readonly BodyCheck[]> {
    const checks = await this.checks.getAllBodyChecks(outletId).catch(() => []);
    this.notSynced.set(checks.some(isWaiting));
    return firstOfEach(checks);
  }

  /** Of every outlet, newest first. */
  getEmployeeBodyChecks(employeeId: string): Promise<readonly BodyCheck[]> {
    return this.checks.getBodyChecks(employeeId);
  }

  /** Removes the outlet's checks that are more than seven days old and that the service has. */
  async removeOldBodyChecks(outletId: string): Promise<boolean> {
    if (!outletId) return false;
    const weekAgo = dayjs(this.clock.now()).subtract(7, 'day').valueOf();
    try {
      await this.checks.removeOldBodyChecks(outletId, weekAgo);
      return true;
    } catch (error) {
      this.track.error('Body Checks', 'Error while removing local records', String(error));
      return false;
    }
  }

  /** Stores a check, then sends it. False when neither the device nor the service has it. */
  saveBodyRecord(check: TakenCheck): Promise<boolean> {
    return this.posts.save(check);
  }

  /** Sends what the service lacks of the outlet's checks. False when there are no checks at all. */
  uploadAllLocalChecks(outletId: string): Promise<boolean> {
    return this.posts.sendAll(outletId);
  }

  private async getRestEmployees(outletId: string): Promise<EmployeeRecord[]> {
    const lists = await Promise.all([
      this.staffClient.getCompanyCurrentStaffListV2(outletId, false, true),
      this.staffClient.getCompanyLoanedInStaffList(outletId),
    ]);
    const staff = lists.flat();
    // Nobody waits for the copy, and an empty list leaves the known one.
    this.staff.importEmployees(staff, outletId).catch(() => undefined);
    return staff;
  }

  private async getRestBodyLimits(): Promise<BodyLimits | null> {
    const [employee, customer] = await Promise.all([
      this.client.getBodyLimit('staff'),
      this.client.getBodyLimit('customer'),
    ]);
    if (!employee || !customer) return null;
    const limits = { employee, customer };
    this.storage.set(BODY_LIMITS, limits);
    return limits;
  }
}
