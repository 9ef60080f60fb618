import { LoadedRecord } from './loaded-record';

/**
 * A list that belongs to an outlet, a week or a person, as `LoadedRecord` does.
 *
 *     protected readonly orders = new LoadedList<Order>();
 *
 *     if (!(await this.orders.load(outletId, () => this.client.orders(outletId)))) this.sayNotLoaded();
 */
export class LoadedList<T> extends LoadedRecord<readonly T[]> {
  /** Null until they are known. When the owner's list is read again, the old entries stay until the answer. */
  readonly entries = this.record;
}
