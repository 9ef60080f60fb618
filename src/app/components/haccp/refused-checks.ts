import { inject, Injectable } from '@angular/core';
import type { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { AppLocale } from '../../core/format/app-locale';
import { userLocaleDate } from '../../core/format/locale-dates';
import { HACCPService } from '../../domain/haccp/haccp.service';
import type { LocalCheck } from './refusals';

/** So many are named. */
const NAMED = 8;

/** Checks that the service never takes, such as those of a fridge that was removed meanwhile. Nobody here can mend them. */
@Injectable({ providedIn: 'root' })
export class RefusedChecks {
  private readonly store = inject(HACCPService);
  private readonly locale = inject(AppLocale);

  /** Tells people what was measured, and no longer sends it once they agree. Whether they did. */
  async giveUp(checks: readonly LocalCheck[], dialogs: Dialogs): Promise<boolean> {
    if (!checks.length) return false;
    const lines = await Promise.all(checks.slice(0, NAMED).map((check) => this.describe(check)));
    if (checks.length > NAMED) lines.push(`and ${checks.length - NAMED} more`);
    const agreed = await dialogs.confirm(
      {
        icon: 'alert',
        title: 'Not Accepted',
        closesWithScreen: true,
        text: `The server refuses these checks. Their food or equipment may have been removed.\n\n${lines.join('\n')}\n\nStop uploading them? They are on this device alone.`,
      },
      { no: 'Keep Trying', yes: 'Stop', destructive: true },
    );
    if (!agreed) return false;
    try {
      for (const check of checks) {
        await ('equipment_item_id' in check
          ? this.store.setEquipCheckIsRefused(check.id)
          : this.store.setFoodCheckIsRefused(check.id));
      }
    } catch {
      await dialogs.alert(NOT_GIVEN_UP);
    }
    return true;
  }

  private async describe(check: LocalCheck): Promise<string> {
    const time = userLocaleDate(this.locale.getLocale(), Number(check.start_time), 'L LT');
    return `${await this.nameOf(check)}: ${check.temperature}°, ${time}`;
  }

  private async nameOf(check: LocalCheck): Promise<string> {
    if ('equipment_item_id' in check) return check.equipment_item_name || 'Equipment';
    const records = await this.store.getAllFoodRecords(check.company_id ?? '').catch(() => []);
    const record = records.find(
      ({ local_food_record_id: localId }) => localId === check.local_food_record_id,
    );
    return record?.food_type_name || 'Food';
  }
}

const NOT_GIVEN_UP = errorPopup('This device could not store your choice. Please try again.');
