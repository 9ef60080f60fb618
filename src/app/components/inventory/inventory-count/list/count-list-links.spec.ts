/*
 * Follows the id of a replaced count through the hand-over with a faked StateService: "71" stays
 * when the navigation succeeds and becomes null when it is rejected.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { vi } from 'vitest';
import { settled } from '../../../../../testing/fake-server';
import { CountHandOver } from '../count-hand-over';
import { CountLinks } from './count-list-links';

it('names the count to be replaced to the editor that it opens, and to no later one', async () => {
  const go = vi.fn().mockResolvedValue(null);
  TestBed.configureTestingModule({ providers: [{ provide: StateService, useValue: { go } }] });
  const links = TestBed.inject(CountLinks);
  const { replacedCount } = TestBed.inject(CountHandOver);
  const type = { countTypeId: '5', description: 'Bar/Kitchen' };

  links.openNew(type, '71');
  // `openNew` returns no promise, so pending work must settle before the result can be checked.
  await settled();
  expect(replacedCount()).toBe('71');

  go.mockRejectedValue(new Error('The page could not be loaded'));
  links.openNew(type, '71');
  await settled();
  expect(replacedCount()).toBeNull();
});
