import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** A phone or tablet as the service keeps it; fields that the app does not know go back as they came. */
export interface MobileDevice {
  /** Given by the service. */
  id?: string;
  /** The device and the application have one record together. */
  deviceIdentifier: string;
  velmicApp: string;
  /** Times are epoch milliseconds. */
  createTime: number;
  lastAccessTime: number;
  /** The person, the outlet and the version that the device works with now. */
  userId?: string | null;
  companyId?: string | null;
  corporateId?: string | null;
  velmicAppVersion?: string | null;
  devicePlatform: string;
  deviceModel: string | null;
  /** What push messages to the device are addressed to. */
  deviceToken?: string | null;
  /** Filled by the service from the token. */
  snsEndpoint?: string | null;
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class MobileDeviceService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** A record without `id`, or none, tells that the device is not known yet. */
  async getMobileDeviceByUUID(uuid: string, application: string): Promise<MobileDevice | null> {
    const path = `uuid/${encodeURIComponent(uuid)}/${encodeURIComponent(application)}`;
    return (await this.http.get<MobileDevice | null>(this.url(path))).data;
  }

  /** Answers the record with its id. */
  async createNewMobileDevice(device: MobileDevice): Promise<MobileDevice | null> {
    const url = this.api.getUrl('mobile-device');
    return (await this.http.post<MobileDevice | null>(url, device)).data;
  }

  async updateMobileDevice(id: string, device: MobileDevice): Promise<MobileDevice | null> {
    const url = this.url(encodeURIComponent(id));
    return (await this.http.put<MobileDevice | null>(url, device)).data;
  }

  private url(path: string): string {
    return this.api.getUrl(`mobile-device/${path}`);
  }
}
