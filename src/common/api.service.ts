import { Injectable } from '@angular/core';

/** Where the client library finds the service. */
@Injectable({ providedIn: 'root' })
export class ApiService {
  private baseUrl = '';

  /** Named paths that the app asks for itself. */
  readonly api = {
    security: { userAccount: 'security/userAccount/current' },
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
}
