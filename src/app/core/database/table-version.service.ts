import { Injectable } from '@angular/core';

/** The one place that defines the tables of the device database, and their upgrade. */
@Injectable({ providedIn: 'root' })
export class TableVersion {
  enableUpdate(): void {
    throw new Error('to be built');
  }
  isEnabledUpdate(): boolean {
    throw new Error('to be built');
  }
  checkIfTablesVersionExists(): Promise<boolean> {
    throw new Error('to be built');
  }
  createTablesVersionTable(): Promise<unknown> {
    throw new Error('to be built');
  }
  updateTables(): Promise<void> {
    throw new Error('to be built');
  }
}
