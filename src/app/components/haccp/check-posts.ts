import { inject, Injectable } from '@angular/core';
import type {
  NewEquipmentCheck,
  NewFoodCheck,
  Page,
  UnsignedCheck,
} from '../../../common/haccp/haccp-records';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import { SendOnce } from '../../core/server/send-once';
import { pagesOf } from './pages';

/** What the service says of a check that it has. */
interface TakenCheck {
  recordId?: string | null;
}

/** Sends food and equipment checks. One whose answer was lost is looked for before it is sent again. */
@Injectable({ providedIn: 'root' })
export class CheckPosts {
  private readonly client = inject(HaccpV2Service);
  private readonly sendOnce = inject(SendOnce);

  equipmentCheck(check: NewEquipmentCheck): Promise<TakenCheck | null> {
    const { companyId, equipmentItemID, startTime } = check;
    return this.post(`equipment check ${companyId} ${equipmentItemID} ${startTime}`, {
      find: () =>
        findCheck(
          (page) =>
            this.client.getUnsignedEquipmentChecks(String(companyId), equipmentItemID, page),
          (known) => isAt(known, startTime),
        ),
      post: () => this.client.equimpmentCheck(check),
    });
  }

  /** `companyId` is the outlet of the food record. */
  foodCheck(companyId: string, check: NewFoodCheck): Promise<TakenCheck | null> {
    const { checkTime } = check;
    const recordId = String(check.foodRecordID);
    return this.post(`food check ${recordId} ${checkTime}`, {
      find: () =>
        findCheck(
          (page) => this.client.getUnsignedFoodChecks(companyId, page),
          (known) => known.recordId === recordId && isAt(known, checkTime),
        ),
      post: () => this.client.foodCheck(check),
    });
  }

  private async post(
    key: string,
    { find, post }: { find(): Promise<UnsignedCheck | null>; post(): Promise<TakenCheck | null> },
  ): Promise<TakenCheck | null> {
    const { taken } = await this.sendOnce.send(key, {
      mark: {},
      find: async () => {
        const known = await find();
        return known && { id: known.checkId, recordId: known.recordId ?? known.checkId };
      },
      post: async (known) => ({ isSaved: true, taken: known ?? (await post()) }),
    });
    return taken;
  }
}

async function findCheck(
  request: (page: number) => Promise<Page<UnsignedCheck>>,
  isIt: (check: UnsignedCheck) => boolean,
): Promise<UnsignedCheck | null> {
  for await (const checks of pagesOf(request)) {
    const found = checks.find(isIt);
    if (found) return found;
  }
  return null;
}

/** The service may keep no more than the second. */
function isAt({ checkDateTime }: UnsignedCheck, time: number): boolean {
  return Math.abs(checkDateTime - time) < 1000;
}
