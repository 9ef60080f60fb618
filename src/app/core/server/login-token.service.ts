import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class LoginTokenService {
  setAppVersion(_version: string | null): void {
    throw new Error('to be built');
  }
  updateDeviceUUID(): void {
    throw new Error('to be built');
  }
  getBaseLoginToken(): string | null {
    throw new Error('to be built');
  }
  setBaseLoginToken(_token: string): void {
    throw new Error('to be built');
  }
  setSubUser(_personId: string): Promise<true> {
    throw new Error('to be built');
  }
  resetSubUser(): void {
    throw new Error('to be built');
  }
  setBaseLoginTokenInHttpRequests(): void {
    throw new Error('to be built');
  }
  setLoginTokenInHttpRequests(_token: string | null): void {
    throw new Error('to be built');
  }
  /** Voids token requests under way: sign-in, sign-out and the lock screen leave them behind. */
  cancelRequests(): void {
    throw new Error('to be built');
  }
}
