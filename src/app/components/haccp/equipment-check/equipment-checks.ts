import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs/esm';
import { Clock } from '../../../core/clock';
import { inOrderOf } from '../../../core/format/in-order-of';
import type { Area, EquipCheck, Equipment } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { HaccpCommonService } from '../haccp-common.service';

type LatestCheck = Pick<
  EquipCheck,
  'corrective_action' | 'start_time' | 'temperature' | 'compliant'
>;

/** An appliance with its latest check, if this device has one. */
export type CheckedEquipment = Equipment & Partial<LatestCheck>;

/** The appliances of an outlet and their temperatures, as this device knows them. */
@Injectable({ providedIn: 'root' })
export class EquipmentChecks {
  private readonly store = inject(HACCPService);
  private readonly common = inject(HaccpCommonService);
  private readonly clock = inject(Clock);

  async getAreas(outletId: string): Promise<Area[]> {
    await this.common.createTables();
    return this.store.getAllAreas(outletId);
  }

  async getEquipment(outletId: string, areaId: string): Promise<CheckedEquipment[]> {
    const equipment = await this.store.getEquipmentsByArea(areaId, outletId);
    const checked = equipment.map(async (item) => {
      const [check] = await this.store.getLatestEquipChecksByEquipment(outletId, item.id);
      return check ? withCheck(item, check) : item;
    });
    return (await Promise.all(checked)).sort(inOrderOf(({ name }) => name));
  }

  /** Newest first. */
  async getHistory(outletId: string, equipmentId: string): Promise<EquipCheck[]> {
    const checks = await this.store.getAllEquipChecksByEquipment(outletId, equipmentId);
    return checks.sort((a, b) => Number(b.start_time) - Number(a.start_time));
  }

  /** The limit that the outlet has set: another one may have an appliance with the same id. */
  async getLimitId(outletId: string, equipmentId: string): Promise<string | null | undefined> {
    const rows = await this.store.getEquipment(equipmentId);
    return rows.find(({ company_id }) => company_id === outletId)?.temperature_limit_id;
  }

  /** Removes the checks that are more than seven days old and that the service has. */
  async removeOldChecks(outletId: string): Promise<void> {
    const weekAgo = dayjs(this.clock.now()).subtract(7, 'day').valueOf();
    const old = await this.store.getEquipChecksBeforeDate(outletId, weekAgo, true);
    for (const { id } of old) await this.store.deleteEquipCheck(id);
  }
}

function withCheck(item: Equipment, check: EquipCheck): CheckedEquipment {
  const { corrective_action, start_time, temperature, compliant } = check;
  return { ...item, corrective_action, start_time, temperature, compliant };
}
