import { Injectable } from '@angular/core';
import { forgetWithPerson } from '../../../common/http/default-headers';

/** Hands a record to the next screen, which takes it from position 0. */
@Injectable({ providedIn: 'root' })
export class PassData {
  private readonly records: unknown[] = [];

  constructor() {
    forgetWithPerson(() => (this.records.length = 0));
  }

  addData(record: unknown): void {
    this.records[0] = record;
  }

  getData<T>(): readonly T[] {
    return this.records as T[];
  }
}

/** Hands a record over like `PassData`, but gives the record itself. */
@Injectable({ providedIn: 'root' })
export class PassDataService {
  private record: unknown;

  constructor() {
    forgetWithPerson(() => (this.record = undefined));
  }

  addData(record: unknown): void {
    this.record = record;
  }

  getData<T>(): T | undefined {
    return this.record as T | undefined;
  }
}
