import { Injectable } from '@angular/core';

export interface KioskModeRow {
  kioskMode: string;
  showClockScreen: string;
  /** Salted hash; empty when no password was chosen. */
  kioskModePassword: string;
}

@Injectable({ providedIn: 'root' })
export class KioskModeService {
  checkIfKisokModeTableExist(): Promise<{ name: string }[]> {
    throw new Error('to be built');
  }
  createKisokModeTable(): Promise<unknown> {
    throw new Error('to be built');
  }
  addKioskMode(_record: {
    kioskMode: boolean;
    showClockScreen: boolean;
    kioskModePassword: string;
  }): Promise<unknown> {
    throw new Error('to be built');
  }
  getKioskModeSetting(): Promise<KioskModeRow[]> {
    throw new Error('to be built');
  }
  /** The first row as every reader takes it; no row or an unreadable flag is off. */
  readFlags(): Promise<{ kioskMode: boolean; showClockScreen: boolean }> {
    throw new Error('to be built');
  }
  deleteFromKioskModeTable(): Promise<unknown> {
    throw new Error('to be built');
  }
  addKioskModePassword(_password: string): Promise<unknown> {
    throw new Error('to be built');
  }
  dropKioskModeTable(_tableName: string): Promise<unknown> {
    throw new Error('to be built');
  }
}
