import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

export interface DeliverySchedule {
  /** "SUNDAY" to "SATURDAY"; a supplier without days delivers on any. */
  days?: { dayOfWeek: string; [field: string]: unknown }[];
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class DeliveryService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** When a supplier delivers to the outlet that orders from it under this id. */
  async getDeliveryScheduleForSupplier(partnerCompanyId: string): Promise<DeliverySchedule | null> {
    const path = `inventory/deliverySchedule/supplier/${encodeURIComponent(partnerCompanyId)}`;
    return (await this.http.get<DeliverySchedule | null>(this.api.getUrl(path))).data;
  }
}
