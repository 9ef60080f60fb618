import { Injectable } from '@angular/core';

export interface PingResult {
  pingURL: string;
  start: number;
  end: number;
  duration: number;
  success: boolean;
}

export interface ConnectionResult {
  connected: boolean;
  /** Milliseconds; null when not connected. */
  ping: number | null;
  status: 'EXCELLENT' | 'GOOD' | 'OK' | 'POOR' | 'BAD' | 'NOT_CONNECTED';
  connectionScore: number;
}

@Injectable({ providedIn: 'root' })
export class ServerService {
  getServerURL(): string {
    throw new Error('to be built');
  }
  isDeveloperMode(): boolean {
    throw new Error('to be built');
  }
  toggleDeveloperMode(): void {
    throw new Error('to be built');
  }
  setEnvironment(_env: string): void {
    throw new Error('to be built');
  }
  setServerUrl(_url: string): void {
    throw new Error('to be built');
  }
  setDevServerUrl(_url: string): void {
    throw new Error('to be built');
  }
  getOriginServerURL(): string {
    throw new Error('to be built');
  }
  getOriginalDevServerURL(): string {
    throw new Error('to be built');
  }
  getSandBoxServerURL(): string {
    throw new Error('to be built');
  }
  getDemoServerUrl(): string {
    throw new Error('to be built');
  }
  setDemoServerUrl(_url: string): void {
    throw new Error('to be built');
  }
  ping(): Promise<PingResult> {
    throw new Error('to be built');
  }
  checkConnection(): Promise<ConnectionResult> {
    throw new Error('to be built');
  }
  checkConnectionAndContinue(
    _connected?: (result: ConnectionResult) => void,
    _disconnected?: (result: ConnectionResult) => void,
  ): void {
    throw new Error('to be built');
  }
}
