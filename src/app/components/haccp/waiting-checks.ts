import { inject, Injectable, signal } from '@angular/core';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import { idAsReceived } from '../../../common/record-json';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { ServerService } from '../../core/server/server.service';
import {
  type EquipCheck,
  type FoodCheck,
  type FoodRecord,
  REFUSED,
} from '../../domain/haccp/haccp-tables';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { CheckPosts } from './check-posts';
import { HaccpCommonService } from './haccp-common.service';
import { RefusedChecks } from './refused-checks';
import { Refusals } from './refusals';

/** Holds what the service has answered until the tables say so, which a full device cannot write. */
const ANSWERS: WorkSetting = 'uploadAnswers';

/** The service has it, and the device could not note that. */
class NotNoted extends Error {}

/**
 * The food and equipment checks that the service does not have yet, of every outlet. Each is marked as soon as the
 * service has it, so that an upload that breaks off goes on from there the next time.
 */
@Injectable({ providedIn: 'root' })
export class WaitingChecks {
  private readonly client = inject(HaccpV2Service);
  private readonly posts = inject(CheckPosts);
  private readonly store = inject(HACCPService);
  private readonly storage = inject(LocalStorageService);
  private readonly common = inject(HaccpCommonService);
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);
  private readonly refusedChecks = inject(RefusedChecks);

  private readonly found = signal(false);
  private underWay: Promise<void> | null = null;

  /** As of the last `refresh`. */
  readonly any = this.found.asReadonly();

  /** Never rejects: what cannot be read leaves `any` as it was. */
  async refresh(): Promise<void> {
    try {
      await this.common.createTables();
      const checks = await Promise.all([
        this.store.getNonUploadedFoodChecks(),
        this.store.getNonUploadedEquipChecks(),
      ]);
      this.found.set(checks.flat().length > 0);
    } catch {
      // The next refresh tells.
    }
  }

  /** Sends what waits, beginning with the outlet's food. The food list names its outlet by a number. */
  uploadAllChecks(outletId: string | number): Promise<void> {
    // A second tap can come before the screen is covered.
    this.underWay ??= this.upload(outletId).finally(() => (this.underWay = null));
    return this.underWay;
  }

  private async upload(outletId: string | number): Promise<void> {
    const step = signal('Please wait');
    const refusals = new Refusals();
    const dialogs = dialogsForNow(this.dialogs);
    const hideLoading = dialogs.showLoading(step);
    const problem = (await this.server.checkConnection()).connected
      ? await this.sendAll(outletId, refusals, (what) =>
          step.set(`Uploading ${what} checks\n\nPlease wait...`),
        ).then(
          () => null,
          (failure) => (failure instanceof NotNoted ? NOT_NOTED : NOT_UPLOADED),
        )
      : NOT_CONNECTED;
    await this.refresh();
    hideLoading();
    if (problem) await dialogs.alert(problem);
    if (await this.refusedChecks.giveUp(refusals.forGood, dialogs)) await this.refresh();
  }

  /**
   * What the service refuses stays behind, and rejects at the end where another try may help. Without an answer or a
   * valid sign-in nothing else goes.
   */
  private async sendAll(
    outletId: string | number,
    refusals: Refusals,
    tell: (what: string) => void,
  ): Promise<void> {
    tell('food');
    await this.sendFoodChecks(outletId, refusals);
    tell('equipment');
    for (const check of await this.store.getNonUploadedEquipChecks()) {
      await refusals.pass(`equipment check ${check.id}`, [check], () =>
        this.sendEquipCheck(check, outletId),
      );
    }
    const elsewhere = (await this.store.getNonUploadedFoodChecks()).map(
      (check) => check.company_id,
    );
    for (const other of new Set(elsewhere)) {
      tell('food');
      if (other) await this.sendFoodChecks(other, refusals);
    }
    const left = await this.store.getNonUploadedFoodChecks();
    const mayPass = left.some(({ id }) => !refusals.forGood.some((check) => check.id === id));
    if (mayPass || refusals.mayPass) throw new Error('Some checks could not be uploaded');
  }

  /**
   * An outlet's new food records, each with its checks, then the further checks of records that the service has. The
   * checks of a refused record wait with it.
   */
  private async sendFoodChecks(outletId: string | number, refusals: Refusals): Promise<void> {
    const companyId = String(outletId);
    const send = (check: FoodCheck, recordId: string | number) =>
      refusals.pass(`food check ${check.id}`, [check], () => this.sendFoodCheck(check, recordId));
    for (const record of await this.store.getNonUploadedFoodRecords(companyId)) {
      const localId = record.local_food_record_id;
      const known = await this.store.getAllFoodChecksByFoodRecord(companyId, localId);
      const checks = known.filter((check) => check.is_uploaded !== REFUSED);
      if (known.length && !checks.length) continue; // it went with its checks
      const recordId = await refusals.pass(`food record ${localId}`, checks, () =>
        this.sendFoodRecord(record, outletId),
      );
      if (recordId === null) continue;
      for (const check of checks) await send(check, recordId);
    }
    for (const check of await this.store.getNonUploadedFoodChecks()) {
      const localId = check.local_food_record_id;
      const [record] = await this.store.getServerIdByLocalRecordId(companyId, localId);
      if (record?.server_food_record_id) await send(check, record.server_food_record_id);
      // The service takes none without its record, and that is gone.
      if (!record && check.company_id === companyId)
        refusals.lose(`food check ${check.id}`, [check]);
    }
  }

  /** Resolves with the service's id, in the form in which it came. */
  private sendFoodRecord(record: FoodRecord, companyId: string | number) {
    const localId = record.local_food_record_id;
    const make = async () => {
      const stored = await this.client.createFoodRedord({
        companyId,
        batch_No: record.batch_no,
        foodTypeId: record.food_type_id!,
        foodOperation: record.food_operation_id!,
        startTime: Number(record.start_time),
      });
      if (!stored?.id) throw new Error('The food record has no id');
      return idAsReceived(stored, 'id') as string | number;
    };
    return this.sendAndNote(`food record ${localId} ${record.start_time}`, make, (id) =>
      this.store.setServerFoodRecordId(localId, String(id)),
    );
  }

  private async sendFoodCheck(check: FoodCheck, foodRecordID: string | number): Promise<void> {
    const post = () =>
      this.posts.foodCheck(check.company_id ?? '', {
        foodRecordID,
        checkTime: Number(check.start_time),
        temperature: Number(check.temperature),
        temperatureLimitId: check.temp_limit_id!,
        correctiveActionId: check.corrective_action_id!,
      });
    await this.sendAndNote(`food check ${check.id} ${check.start_time}`, post, () =>
      this.store.setFoodCheckIsUploaded(check.id, true),
    );
  }

  private async sendEquipCheck(check: EquipCheck, outletId: string | number): Promise<void> {
    const post = () =>
      this.posts.equipmentCheck({
        temperature: Number(check.temperature),
        temperatureLimitId: check.temp_limit_id!,
        startTime: Number(check.start_time),
        equipmentItemID: check.equipment_item_id!,
        correctiveActionId: check.corrective_action_id!,
        companyId: check.company_id || outletId,
      });
    await this.sendAndNote(
      `equipment check ${check.id} ${check.start_time}`,
      post,
      async (taken) => {
        await this.store.setEquipCheckIsUploaded(check.id, true);
        await this.store.setEquipCheckRecordId(check.id, taken?.recordId);
      },
    );
  }

  /** What the service has is not sent again, also where it could not be noted. The key holds a time: ids can come back. */
  private async sendAndNote<T>(
    key: string,
    send: () => Promise<T>,
    note: (answer: T) => Promise<unknown>,
  ): Promise<T> {
    const { [key]: known, ...others } =
      this.storage.getObject<Partial<Record<string, { answer: T }>>>(ANSWERS);
    const answer = known ? known.answer : await send();
    this.storage.set(ANSWERS, { ...others, [key]: { answer } });
    await note(answer).catch((cause: unknown) => {
      throw new NotNoted('', { cause });
    });
    this.storage.set(ANSWERS, others);
    return answer;
  }
}

const NOT_CONNECTED: PopupOptions = {
  title: 'Poor Connection',
  text: 'Please move to an area with better internet connection and try uploading again.',
};
const NOT_UPLOADED = errorPopup('Error uploading local checks. Please try again later.');
const NOT_NOTED = errorPopup(
  'This device could not note what has been uploaded. It may be full: please free some storage, then upload again.',
);
