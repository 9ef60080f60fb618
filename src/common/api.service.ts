import { Injectable } from '@angular/core';

/** Where the client library finds the service. */
@Injectable({ providedIn: 'root' })
export class ApiService {
  private baseUrl = '';
  private gateway = '';

  /** Named paths that the app asks for itself. */
  readonly api = {
    security: { userAccount: 'security/userAccount/current' },
    operations: { case: 'operations/case' },
  } as const;

  /** An absolute address that ends in "/rest/". */
  setBaseUrl(url: string): void {
    this.baseUrl = url;
  }

  getBaseUrl(): string {
    return this.baseUrl;
  }

  getUrl(path: string): string {
    return this.baseUrl + path;
  }

  /** Where some records are written; an address that names no server stands below the base URL. */
  setGateway(address: string): void {
    this.gateway = address;
  }

  getGatewayUrl(path: string, endpointName = ''): string {
    const url = new URL(this.gateway, this.baseUrl).href + path;
    return endpointName ? `${url}/${endpointName}` : url;
  }
}
