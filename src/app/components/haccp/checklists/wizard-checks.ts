/*
 * Judges a temperature by the limit of a sub-task's appliance or food, posts the judged reading to
 * the service, and has the workflow complete the sub-task. `judge` comes first, because `upload`
 * sends its result as it stands. `complete` is a call of its own, so a caller can repeat it
 * without posting the check again. A food check hangs on a food record, so the record of that day
 * is looked up, or made, before the check is posted. Once the service has taken something, a
 * failure to keep it on the device is logged and not thrown.
 */
import { inject, Injectable } from '@angular/core';
import type { SubTaskRecord, SubTaskResult } from '../../../../common/checklists/checklist-records';
import type { TaskReader } from '../../../../common/checklists/checklists.service';
import { HaccpV2Service } from '../../../../common/haccp/haccp-v2.service';
import { WorkflowService } from '../../../../common/workflow/workflow.service';
import { AppLocale } from '../../../core/format/app-locale';
import { momentFormat, userLocaleDate } from '../../../core/format/locale-dates';
import { TrackService } from '../../../core/log/track.service';
import { limitColumns } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { CheckPosts } from '../check-posts';
import { HaccpCommonService } from '../haccp-common.service';
import { judge, type Judgement } from '../judgement';
import type { JudgedCheck } from '../limit-check';

/** What a sub-task wants to have measured. */
interface Measured {
  /**
   * Decides where `limitId` looks for the limit and which way `upload` goes. There, whatever is
   * not 'EQUIP' is sent as a food check.
   */
  tempType: 'EQUIP' | 'FOOD';
  /** The appliance or the food. */
  itemId: string;
  /** Of a food. */
  processId: string;
}

/** A reading that can be stored: its limit and what has to be done are known. */
export type JudgedReading = Judgement & { temperature: number; actionId: string; action: string };

/** Why a reading cannot be judged, in words for the person. */
export class NotJudged extends Error {}

/**
 * The temperatures that sub-tasks ask for. Each goes to the service at once, and is kept on the device with the other
 * checks once the service has it.
 */
@Injectable({ providedIn: 'root' })
export class WizardChecks {
  private readonly client = inject(HaccpV2Service);
  private readonly posts = inject(CheckPosts);
  private readonly workflow = inject(WorkflowService);
  private readonly common = inject(HaccpCommonService);
  private readonly store = inject(HACCPService);
  private readonly locale = inject(AppLocale);
  private readonly log = inject(TrackService);

  /** By the limit of the task's outlet. */
  async judge(
    companyId: string,
    { wizardArguments }: SubTaskRecord,
    temperature: number,
  ): Promise<JudgedReading> {
    // The limits and actions are read from the device's tables, so these have to exist before the
    // lookups below.
    await this.common.createTables();
    // A sub-task without arguments becomes an empty object, for which `limitId` gives null instead
    // of failing on the destructuring.
    const limitId = await this.limitId(companyId, (wizardArguments ?? {}) as Partial<Measured>);
    const judgement = await judge(this.store, temperature, limitId);
    if (!judgement) throw new NotJudged("Can't find temperature limits for selected task!");
    const { actionId, action } = judgement;
    // Both the id and the text are needed, and an empty text counts as missing. Naming them again
    // after the spread narrows them to the strings that `JudgedReading` promises.
    if (actionId && action) return { ...judgement, temperature, actionId, action };
    throw new NotJudged(
      'Corrective action is not defined temperature limit! Please update limit settings.',
    );
  }

  /** Rejects when the service does not have the check. `startTime` is when the temperature was measured. */
  async upload(
    companyId: string,
    { wizardArguments }: Pick<SubTaskRecord, 'wizardArguments'>,
    reading: JudgedReading,
    startTime: number,
  ): Promise<void> {
    const measured = wizardArguments as unknown as Measured;
    const { temperature, tempLimitId, actionId, action, band } = reading;
    // The same row serves both kinds of check. `isUploaded` can be true already, because the row
    // is written to the device only after the service has answered. A reading without a `band` is
    // the compliant one.
    const row = {
      companyId,
      temperature,
      startTime,
      startTimeLocale: this.inWords(startTime),
      isUploaded: true,
      correctiveAction: action,
      correctiveActionId: actionId,
      tempLimitId,
      compliant: !band,
    };
    if (measured.tempType === 'EQUIP') await this.uploadEquipmentCheck(measured, row);
    else await this.uploadFoodCheck(measured, row);
  }

  /** The sub-task's new result, as far as the service tells it. */
  async complete({ companyId, personId, date }: TaskReader, id: string): Promise<SubTaskResult> {
    // Turns the order of the date around: '2027-01-15' becomes '15/01/2027'.
    const day = date.split('-').reverse().join('/');
    const done = await this.workflow.markComplete(id, personId ?? '', companyId, day);
    // An answer without a result id counts as a failure, so the caller never gets a result that it
    // could not refer to.
    if (!done?.resultId) throw new Error('The service did not complete the sub-task');
    return {
      id: done.resultId,
      completed: done.complete,
      completedDateTime: done.completeDateTime,
      note: done.note,
      person: { firstName: done.completePerson },
    };
  }

  /**
   * Null or undefined means that no limit was found. `NotJudged` is thrown here just for a process
   * that has no column of its own in `limitColumns`.
   */
  private async limitId(
    companyId: string,
    { tempType, itemId, processId }: Partial<Measured>,
  ): Promise<string | null | undefined> {
    if (!itemId) return null;
    if (tempType === 'EQUIP')
      return (await this.appliance(companyId, itemId))?.temperature_limit_id;
    if (tempType !== 'FOOD' || !processId) return null;
    const column = limitColumns[processId as keyof typeof limitColumns];
    if (!column) throw new NotJudged('Error validating temperature. Please try again later.');
    // The limit is read under the name of the process's column, so the same food can have a
    // different limit for another process.
    const [food] = await this.store.getFoodLimitType(itemId, companyId, column);
    return food?.[column];
  }

  /** Another outlet may have one with the same id. */
  private async appliance(companyId: string, itemId: string) {
    // The rows are looked up by id alone, so the outlet has to be compared here. Without that, the
    // limit or name could come from another outlet's appliance.
    return (await this.store.getEquipment(itemId)).find((it) => it.company_id === companyId);
  }

  private async uploadEquipmentCheck({ itemId }: Measured, row: JudgedCheck): Promise<void> {
    const stored = await this.posts.equipmentCheck({
      temperature: row.temperature,
      temperatureLimitId: row.tempLimitId,
      startTime: row.startTime,
      equipmentItemID: itemId,
      correctiveActionId: row.correctiveActionId,
      companyId: row.companyId,
    });
    // Thrown before anything is written to the device, so a check that was not taken leaves no row
    // marked as uploaded.
    if (!stored?.recordId) throw new Error('The service did not take the check');
    // The name is looked up inside the callback on purpose: if that read fails, the service has
    // the check already, and `upload` must not reject any more.
    await this.keep(async () =>
      this.store.addEquipCheck({
        ...row,
        id: itemId.slice(-6) + (row.startTime % 1_000_000),
        recordId: stored.recordId,
        equipmentItemID: itemId,
        equipmentItemName: (await this.appliance(row.companyId, itemId))?.name,
      }),
    );
  }

  private async uploadFoodCheck(measured: Measured, row: JudgedCheck): Promise<void> {
    // The service is asked for a new record just when the day has none that it knows. If the check
    // then fails, another try can find the record made here, provided that it could be kept.
    const record = (await this.recordOfDay(measured, row)) ?? (await this.newRecord(measured, row));
    const answer = await this.posts.foodCheck(row.companyId, {
      foodRecordID: record.serverId,
      checkTime: row.startTime,
      temperature: row.temperature,
      temperatureLimitId: row.tempLimitId,
      correctiveActionId: row.correctiveActionId,
    });
    if (!answer) throw new Error('The service did not take the check');
    const { itemId, processId } = measured;
    // The time is not padded: item '1200441', process 'P123' and a start time ending in 00042 give
    // '0441' + 42 + '123', so '044142123'.
    const id = itemId.slice(-4) + (row.startTime % 100_000) + processId.slice(-3);
    await this.keep(() =>
      this.store.addFoodCheck({ ...row, id, localFoodRecordId: record.localId }),
    );
  }

  /** The food that was followed already on that day, by the device's date, if the service has it. */
  private async recordOfDay(
    { itemId, processId }: Measured,
    { companyId, startTime }: JudgedCheck,
  ): Promise<KnownRecord | null> {
    // A failed read counts as no record, so the check goes on with a new one.
    const records = await this.store
      .getFoodRecordsByFilters(companyId, itemId, processId)
      .catch(() => []);
    const day = momentFormat(startTime, 'YYYY-MM-DD');
    // The first record of that day decides. If it has no server id, the result is null and
    // `newRecord` makes another.
    const record = records.find((it) => momentFormat(it.start_time, 'YYYY-MM-DD') === day);
    const serverId = record?.server_food_record_id;
    return serverId ? { localId: record!.local_food_record_id, serverId } : null;
  }

  private async newRecord({ itemId, processId }: Measured, row: JudgedCheck): Promise<KnownRecord> {
    const { companyId, startTime, startTimeLocale } = row;
    // Read before the record is made: a failure here rejects while the service has nothing yet. A
    // food or process that is not found just leaves its name undefined.
    const [[food], [process]] = await Promise.all([
      this.store.getFoodType(itemId),
      this.store.getFoodProcess(processId),
    ]);
    // The service comes first, because the row on the device needs the id that it gives.
    const created = await this.client.createFoodRedord({
      companyId,
      batch_No: '',
      foodTypeId: itemId,
      foodOperation: processId,
      startTime,
    });
    if (!created?.id) throw new Error('The service did not make a food record');
    const localFoodRecordId = itemId.slice(-4) + processId.slice(-2) + (startTime % 1_000_000);
    const localId = await this.keep(() =>
      this.store.addFoodRecord({
        localFoodRecordId,
        companyId,
        batchNo: '',
        serverFoodRecordId: created.id,
        foodTypeID: itemId,
        foodTypeName: food?.name,
        foodOperationID: processId,
        foodOperationName: process?.name,
        startTime,
        startTimeLocale,
      }),
    );
    // If the row could not be kept, `keep` gave null. The id meant for it stands in, and the food
    // check can still be posted with the server's id.
    return { localId: localId ?? localFoodRecordId, serverId: created.id };
  }

  /** The service has it already: who is asked to measure again would send it twice. */
  private async keep<T>(store: () => Promise<T>): Promise<T | null> {
    try {
      // The `await` matters: without it a rejected promise would leave the `try` and reach the
      // caller instead of the log.
      return await store();
    } catch (error) {
      this.log.error('HACCP tasks', 'An uploaded check could not be kept', String(error));
      return null;
    }
  }

  private inWords(time: number): string {
    // 'L LTS' is the locale's short date and its time with seconds.
    return userLocaleDate(this.locale.getLocale(), time, 'L LTS');
  }
}

/**
 * A food record under both its ids: `serverId` goes to the service with a check, `localId` ties
 * the check to its record on the device.
 */
interface KnownRecord {
  localId: string;
  serverId: string;
}
