import { inject, Injectable } from '@angular/core';
import type { HaccpEquipment, Page, UnsignedCheck } from '../../../../common/haccp/haccp-records';
import { HaccpV2Service } from '../../../../common/haccp/haccp-v2.service';
import { PATIENCE } from '../../../../common/http/server-http';
import { LatestRun } from '../../../core/async/latest-run';
import { isTrue } from '../../../core/database/rows';
import type { EquipSignoff, FoodSignoff } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { untilAnswered } from '../haccp-common.service';
import { pagesOf } from '../pages';

/** An appliance with its checks that wait, newest first. */
export interface UnsignedEquipment {
  equip: HaccpEquipment;
  checks: EquipSignoff[];
}

/**
 * The checks that no manager has signed off, downloaded anew each time the sign-off opens. The device holds a copy of one
 * outlet's, which the lists and histories show, and what it holds is what gets signed.
 */
@Injectable({ providedIn: 'root' })
export class UnsignedChecks {
  private readonly client = inject(HaccpV2Service);
  private readonly store = inject(HACCPService);
  private readonly downloads = new LatestRun();

  /** Empties the copy at once; a download still under way stores nothing more. First the food, then the equipment. */
  download(outletId: string): {
    /** The newest check of each food record. */
    food: Promise<FoodSignoff[]>;
    equipment: Promise<UnsignedEquipment[]>;
  } {
    const isLatest = this.downloads.start();
    const food = this.empty().then(() => this.downloadFood(outletId, isLatest));
    const equipment = food.then(() => this.downloadEquipment(outletId, isLatest));
    return { food, equipment };
  }

  async signOffFood(outletId: string): Promise<void> {
    const checks = await this.store.getAllNonApprovedFoodSignoffCheckIds();
    await this.client.signOffFoodChecks(
      outletId,
      checks.map(({ id }) => id),
    );
    // Signed is signed, also when the copy stays.
    await this.store.deleteAllFoodSignoffChecks().catch(() => undefined);
  }

  async signOffEquipment(outletId: string): Promise<void> {
    const checks = await this.store.getAllNonApprovedEquipSignoffCheckIds();
    await this.client.signOffEquipmentChecks(
      outletId,
      checks.map(({ id }) => id),
    );
    await this.store.deleteAllEquipSignoffChecks().catch(() => undefined);
  }

  private async empty(): Promise<void> {
    await Promise.all([
      this.store.dropTable('equip_signoffs'),
      this.store.createEquipSignOffTable(),
      this.store.dropTable('food_signoffs'),
      this.store.createFoodSignOffTable(),
    ]);
  }

  private async downloadFood(companyId: string, isLatest: IsLatest): Promise<FoodSignoff[]> {
    const checks = await allPages(
      (page) => this.client.getUnsignedFoodChecks(companyId, page),
      isLatest,
    );
    await this.store.addFoodSignoffChecks(checks.map((check) => ({ ...check, companyId })));
    return this.store.getLatestFoodSignoffs(companyId);
  }

  /** One request at a time: a weak connection carries no more. */
  private async downloadEquipment(
    companyId: string,
    isLatest: IsLatest,
  ): Promise<UnsignedEquipment[]> {
    const equipment: HaccpEquipment[] = [];
    const areas = await answerTo(() => this.client.getAreasWithEquipment(companyId));
    for (const { id } of areas ?? []) {
      continueOnly(isLatest);
      const list = await answerTo(() => this.client.getEquipments(companyId, id));
      equipment.push(...(list ?? []));
    }
    for (const { id: itemId } of equipment) {
      const checks = await allPages(
        (page) => this.client.getUnsignedEquipmentChecks(companyId, itemId, page),
        isLatest,
      );
      const rows = checks.map((check) => ({ ...check, itemId, companyId }));
      await this.store.addEquipSignoffChecks(rows);
    }
    const listed = equipment
      .filter(({ used }) => isTrue(used))
      .map(async (equip) => ({
        equip,
        checks: await this.store.getAllEquipSignoffByEquipment(companyId, equip.id),
      }));
    return (await Promise.all(listed)).filter(({ checks }) => checks.length);
  }
}

type IsLatest = () => boolean;

/** The screen is covered meanwhile: what has hung until its time was up is not tried again. */
function answerTo<T>(request: () => Promise<T>): Promise<T> {
  return untilAnswered(request, PATIENCE / 2);
}

/** Rejects when a newer download has begun, so that nothing of this one is asked for or stored any more. */
async function allPages(
  request: (page: number) => Promise<Page<UnsignedCheck>>,
  isLatest: IsLatest,
): Promise<UnsignedCheck[]> {
  const checks: UnsignedCheck[] = [];
  continueOnly(isLatest);
  for await (const page of pagesOf((number) => answerTo(() => request(number)))) {
    continueOnly(isLatest);
    checks.push(...page);
  }
  continueOnly(isLatest);
  return checks;
}

function continueOnly(isLatest: IsLatest): void {
  if (!isLatest()) throw new Error('A newer download has begun');
}
