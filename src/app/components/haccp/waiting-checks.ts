import { inject, Injectable, signal } from '@angular/core';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import { idAsReceived } from '../../../common/record-json';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { ServerService } from '../../core/server/server.service';
import type { EquipCheck, FoodCheck, FoodRecord } from '../../domain/haccp/haccp-tables';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { CheckPosts } from './check-posts';
import { HaccpCommonService } from './haccp-common.service';

/**
 * The food and equipment checks that the service does not have yet, of every outlet. Each is marked as soon as the
 * service has it, so that an upload that breaks off goes on from there the next time.
 */
@Injectable({ providedIn: 'root' })
export class WaitingChecks {
  private readonly client = inject(HaccpV2Service);
  private readonly posts = inject(CheckPosts);
  private readonly store = inject(HACCPService);
  private readonly common = inject(HaccpCommonService);
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);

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
    const hideLoading = this.dialogs.showLoading(step);
    const problem = (await this.server.checkConnection()).connected
      ? await this.sendAll(outletId, (what) =>
          step.set(`Uploading ${what} checks\n\nPlease wait...`),
        ).then(
          () => null,
          () => NOT_UPLOADED,
        )
      : NOT_CONNECTED;
    await this.refresh();
    hideLoading();
    if (problem) await this.dialogs.alert(problem);
  }

  /** Rejects at the first check that is not accepted, and at the end when food checks are left without a record. */
  private async sendAll(outletId: string | number, tell: (what: string) => void): Promise<void> {
    tell('food');
    await this.sendFoodChecks(outletId);
    tell('equipment');
    // Those of another outlet may be refused to whoever works here: they must not hold back this outlet's.
    const isElsewhere = ({ company_id }: EquipCheck) =>
      Number(!!company_id && company_id !== String(outletId));
    const equipChecks = await this.store.getNonUploadedEquipChecks();
    for (const check of equipChecks.toSorted((a, b) => isElsewhere(a) - isElsewhere(b))) {
      await this.sendEquipCheck(check, outletId);
    }
    const elsewhere = (await this.store.getNonUploadedFoodChecks()).map(
      (check) => check.company_id,
    );
    for (const other of new Set(elsewhere)) {
      tell('food');
      if (other) await this.sendFoodChecks(other);
    }
    const left = await this.store.getNonUploadedFoodChecks();
    if (left.length) throw new Error('There are food checks without a record');
  }

  /** An outlet's new food records, each with its checks, then the further checks of records that the service has. */
  private async sendFoodChecks(outletId: string | number): Promise<void> {
    const companyId = String(outletId);
    for (const record of await this.store.getNonUploadedFoodRecords(companyId)) {
      const recordId = await this.sendFoodRecord(record, outletId);
      const localId = record.local_food_record_id;
      for (const check of await this.store.getAllFoodChecksByFoodRecord(companyId, localId)) {
        await this.sendFoodCheck(check, recordId);
      }
    }
    for (const check of await this.store.getNonUploadedFoodChecks()) {
      const localId = check.local_food_record_id;
      const [record] = await this.store.getServerIdByLocalRecordId(companyId, localId);
      if (record?.server_food_record_id) {
        await this.sendFoodCheck(check, record.server_food_record_id);
      }
    }
  }

  /** Resolves with the service's id, in the form in which it came. */
  private async sendFoodRecord(record: FoodRecord, companyId: string | number) {
    const stored = await this.client.createFoodRedord({
      companyId,
      batch_No: record.batch_no,
      foodTypeId: record.food_type_id!,
      foodOperation: record.food_operation_id!,
      startTime: Number(record.start_time),
    });
    if (!stored?.id) throw new Error('The food record has no id');
    await this.store.setServerFoodRecordId(record.local_food_record_id, stored.id);
    return idAsReceived(stored, 'id') as string | number;
  }

  private async sendFoodCheck(check: FoodCheck, foodRecordID: string | number): Promise<void> {
    await this.posts.foodCheck(check.company_id ?? '', {
      foodRecordID,
      checkTime: Number(check.start_time),
      temperature: Number(check.temperature),
      temperatureLimitId: check.temp_limit_id!,
      correctiveActionId: check.corrective_action_id!,
    });
    await this.store.setFoodCheckIsUploaded(check.id, true);
  }

  private async sendEquipCheck(check: EquipCheck, outletId: string | number): Promise<void> {
    const stored = await this.posts.equipmentCheck({
      temperature: Number(check.temperature),
      temperatureLimitId: check.temp_limit_id!,
      startTime: Number(check.start_time),
      equipmentItemID: check.equipment_item_id!,
      correctiveActionId: check.corrective_action_id!,
      companyId: check.company_id || outletId,
    });
    await this.store.setEquipCheckIsUploaded(check.id, true);
    await this.store.setEquipCheckRecordId(check.id, stored?.recordId);
  }
}

const NOT_CONNECTED: PopupOptions = {
  title: 'Poor Connection',
  text: 'Please move to an area with better internet connection and try uploading again.',
};
const NOT_UPLOADED = errorPopup('Error uploading local checks. Please try again later.');
