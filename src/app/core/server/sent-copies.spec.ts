import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { EventBus } from '../event-bus';
import { SentCopies } from './sent-copies';

@Injectable({ providedIn: 'root' })
class SentOrders extends SentCopies {
  protected override readonly key = 'sentOrders';
  readonly orders = new Set(['1', '2', '3']);
  readonly locked = new Set(['1']);
  readonly failures: unknown[] = [];

  protected override async deleteCopy(id: string): Promise<void> {
    if (this.locked.has(id)) throw new Error(`${id} is locked`);
    this.orders.delete(id);
  }

  protected override logFailure(error: unknown): void {
    this.failures.push(error);
  }
}

it('takes a copy out of the work in progress once its record is saved, and deletes it as soon as it can', async () => {
  TestBed.configureTestingModule({ providers: fakePlatform() });
  const sent = TestBed.inject(SentOrders);
  const listed = () => [...sent.orders].filter((id) => sent.isUnsent({ id }));
  const lists: string[][] = [];
  TestBed.inject(EventBus).on('workSent', () => lists.push(listed()));

  await sent.add('1');
  await sent.add('2');
  expect(lists).toEqual([['2', '3'], ['3']]);
  expect([...sent.orders]).toEqual(['1', '3']);
  expect(sent.failures).toHaveLength(2);

  sent.locked.clear();
  await sent.removeCopies();
  expect([...sent.orders]).toEqual(['3']);
  // A copy made later is work in progress again.
  expect(sent.isUnsent({ id: '1' })).toBe(true);
});
