import { TestBed } from '@angular/core/testing';
import type { InboxMessages } from './inbox-messages';
import { MessageSearch } from './message-search';

describe('the search of the inbox', () => {
  let asked: string[];
  let search: MessageSearch;
  const applied = vi.fn();

  beforeEach(() => {
    vi.useFakeTimers();
    applied.mockClear();
    asked = [];
    const list = {
      stopInfiniteScroll: () => asked.push('stop'),
      renewInfiniteScroll: () => asked.push('renew'),
    };
    search = TestBed.runInInjectionContext(
      () => new MessageSearch(list as unknown as InboxMessages, applied),
    );
  });
  afterEach(() => vi.useRealTimers());

  // The keys come at 0 and 400 ms. At 800 ms the text is still empty, so the timer of "r", due at
  // 500, was cancelled; "ro" is applied at 900.
  it('takes a text some time after its last key, and loads no more meanwhile', () => {
    search.toggleSearch();
    expect(asked.at(-1)).toBe('stop');
    search.onSearchEnter('r');
    vi.advanceTimersByTime(400);
    search.onSearchEnter('ro');
    vi.advanceTimersByTime(400);
    expect(search.appliedText()).toBe('');
    vi.advanceTimersByTime(100);
    expect([search.appliedText(), applied.mock.calls.length]).toEqual(['ro', 1]);

    search.clearSearch();
    expect([search.appliedText(), search.isOpen(), asked.at(-1)]).toEqual(['', true, 'renew']);
    search.onSearchEnter('x');
    // Closing drops the pending "x", so its 500 ms pass without effect.
    search.toggleSearch();
    vi.advanceTimersByTime(500);
    expect([search.appliedText(), search.isOpen(), asked.at(-1)]).toEqual(['', false, 'renew']);
  });
});
