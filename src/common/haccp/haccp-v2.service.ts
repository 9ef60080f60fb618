import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import type {
  ComplianceAction,
  FoodProcess,
  FoodType,
  HaccpArea,
  HaccpEquipment,
  NewBodyCheck,
  NewEquipmentCheck,
  NewFoodCheck,
  NewFoodRecord,
  Page,
  ReceivedPage,
  TemperatureLimit,
  UnsignedCheck,
} from './haccp-records';

/**
 * Food safety at the service: what is checked against which limits, and the checks. Each operation is one
 * request. A list is null when the answer is empty, which is not an empty list: what is known then stays.
 */
@Injectable({ providedIn: 'root' })
export class HaccpV2Service {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  // One list for the corporate

  getFoodProcesses(): Promise<FoodProcess[] | null> {
    return this.get('v1/food/processes');
  }

  async getTempLimits(): Promise<TemperatureLimit[] | null> {
    const limits = await this.get<TemperatureLimit[]>('v2/limits');
    return Array.isArray(limits) ? limits.map(withActionIds) : null;
  }

  /** Corrective actions, and those for readings within the limits. */
  getComplianceActions(): Promise<ComplianceAction[] | null> {
    return this.get('v1/actions');
  }

  /** The limit for body temperatures, null when the corporate has none. */
  async getBodyLimit(of: 'staff' | 'customer'): Promise<TemperatureLimit | null> {
    const limit = await this.get<TemperatureLimit>(`v2/limits/body/${of}`);
    return limit && withActionIds(limit);
  }

  // Of an outlet

  async getFoodTypes(companyId: string): Promise<FoodType[] | null> {
    const foods = await this.get<FoodType[]>(`v1/food/${encodeURIComponent(companyId)}`);
    return foods && foods.map(withLimitIds);
  }

  getAreas(companyId: string): Promise<HaccpArea[] | null> {
    return this.get(`v1/area/${encodeURIComponent(companyId)}`);
  }

  getAreasWithEquipment(companyId: string): Promise<HaccpArea[] | null> {
    return this.get(`v1/area/${encodeURIComponent(companyId)}/withEquipment`);
  }

  getEquipments(companyId: string, areaId: string): Promise<HaccpEquipment[] | null> {
    const place = `${encodeURIComponent(companyId)}/${encodeURIComponent(areaId)}`;
    return this.get(`v1/equipment/${place}`);
  }

  // Checks. `createFoodRedord` and `equimpmentCheck` are established names.

  /** `companyId` is the outlet, as text, whatever form the record gives it. */
  createFoodRedord(record: NewFoodRecord): Promise<{ id: string } | null> {
    return this.post(`v1/record/food/${encodeURIComponent(record.companyId)}`, record);
  }

  /** Accepted when the answer is not empty. */
  foodCheck(check: NewFoodCheck): Promise<object | null> {
    return this.post('v1/check/food', check);
  }

  equimpmentCheck(check: NewEquipmentCheck): Promise<{ recordId?: string | null } | null> {
    return this.post('v1/check/equipment', check);
  }

  /** Stored when the answer has a `recordId`. */
  saveBodyCheck(check: NewBodyCheck): Promise<{ recordId?: string | null } | null> {
    return this.post('v2/check/body', check);
  }

  // Checks that wait for a manager. Pages count from 1.

  getUnsignedFoodChecks(companyId: string, page: number): Promise<Page<UnsignedCheck>> {
    return this.getUnsigned(`food/${encodeURIComponent(companyId)}`, page, 300);
  }

  getUnsignedEquipmentChecks(
    companyId: string,
    equipmentId: string,
    page: number,
  ): Promise<Page<UnsignedCheck>> {
    const place = `${encodeURIComponent(companyId)}/${encodeURIComponent(equipmentId)}`;
    return this.getUnsigned(`equipment/${place}`, page, 100);
  }

  async signOffFoodChecks(companyId: string, checkIds: readonly string[]): Promise<void> {
    await this.post(`v1/signoff/food/${encodeURIComponent(companyId)}`, checkIds);
  }

  async signOffEquipmentChecks(companyId: string, checkIds: readonly string[]): Promise<void> {
    await this.post(`v1/signoff/equipment/${encodeURIComponent(companyId)}`, checkIds);
  }

  private async getUnsigned(
    place: string,
    page: number,
    pageSize: number,
  ): Promise<Page<UnsignedCheck>> {
    const params = { approved: false, pageSize, page };
    const answer = await this.get<ReceivedPage<UnsignedCheck>>(`v1/check/${place}`, params);
    const results = answer?.results ?? [];
    const { currentPage, maxResultsPerPage, totalItems } = answer?.pagingInfo ?? {};
    const size = maxResultsPerPage ?? pageSize;
    // Where the service does not say how many there are, more can follow a full page.
    const isLast =
      typeof totalItems === 'number'
        ? (currentPage ?? page) * size >= totalItems
        : results.length < size;
    return { results, isLast };
  }

  private async get<T>(path: string, params?: Record<string, QueryValue>): Promise<T | null> {
    return (await this.http.get<T | null>(this.api.getUrl(`haccp/${path}`), { params })).data;
  }

  private async post<T>(path: string, record: object): Promise<T | null> {
    return (await this.http.post<T | null>(this.api.getUrl(`haccp/${path}`), record)).data;
  }
}

/** These fields hold ids, though their names do not say so. */
function withActionIds(limit: TemperatureLimit): TemperatureLimit {
  return {
    ...limit,
    lowCorrectiveAction: idText(limit.lowCorrectiveAction),
    midCorrectiveAction: idText(limit.midCorrectiveAction),
    highCorrectiveAction: idText(limit.highCorrectiveAction),
    complianceAction: idText(limit.complianceAction),
  };
}

function withLimitIds(food: FoodType): FoodType {
  return {
    ...food,
    cookingLimit: idText(food.cookingLimit),
    coolingLimit: idText(food.coolingLimit),
    reheatingLimit: idText(food.reheatingLimit),
    hotServeLimit: idText(food.hotServeLimit),
    coldServeLimit: idText(food.coldServeLimit),
    defrostingLimit: idText(food.defrostingLimit),
    deliveryLimit: idText(food.deliveryLimit),
  };
}

function idText(id: string | number | null | undefined): string | null {
  return id === null || id === undefined ? null : String(id);
}
