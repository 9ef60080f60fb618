import { Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { RequestFailure } from '../../../common/http/server-http';
import { fakePlatform } from '../../../testing/fake-platform';
import { Clock } from '../clock';
import { AddOnce } from './add-once';
import { SendOnce } from './send-once';

interface Entry {
  id: string;
  text: string;
  day: number;
  note?: string;
}

describe('a record that is added to a list', () => {
  let stored: Entry[];
  let answers: boolean;
  let arrives: boolean;
  /** The list shows two days. */
  let day: number;

  /** Each visit to the form begins after a restart of the app. */
  const visit = () => {
    const restarted = Injector.create({ providers: [SendOnce], parent: TestBed.inject(Injector) });
    const adding = runInInjectionContext(
      restarted,
      () =>
        new AddOnce<{ text: string }, Entry>('entry', async () =>
          stored.filter((entry) => entry.day >= day - 1),
        ),
    );
    return async (text: string, note?: string) => {
      const sent = { text, note, day };
      const save = async (known: Entry | null) => {
        if (arrives && known) Object.assign(known, sent);
        else if (arrives) stored.push({ ...sent, id: String(stored.length + 1) });
        if (!answers) throw new RequestFailure(504, '', null);
      };
      await adding.add({ text }, save, sent).catch(() => undefined);
    };
  };
  const texts = () => stored.map(({ text, note }) => [text, note].filter(Boolean).join(': '));

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: fakePlatform() });
    [stored, answers, arrives, day] = [[], false, true, 1];
  });

  it('never takes the place of another one from an earlier visit, nor is it there twice', async () => {
    const first = visit();
    await first('Ann');
    await first('Anne');
    await first('Anne');
    expect(texts()).toEqual(['Anne']);
    answers = true;
    await visit()('Ben');
    await visit()('Anne', 'the other one');
    await visit()('Anne');
    expect(texts()).toEqual(['Anne', 'Ben', 'Anne: the other one']);
  });

  it('is found again when the list has lost older ones meanwhile', async () => {
    stored = ['x', 'y'].map((text, place) => ({ id: `0${place}`, text, day: 0 }));
    const save = visit();
    await save('Late');
    day = 2;
    answers = true;
    await save('Late');
    expect(texts()).toEqual(['x', 'y', 'Late']);
  });

  it('is sent again when it never came, also from another visit', async () => {
    arrives = false;
    await visit()('Ann');
    answers = arrives = true;
    await visit()('Ann');
    expect(texts()).toEqual(['Ann']);
  });

  it('is another one the next day, however much alike', async () => {
    await visit()('All quiet');
    answers = true;
    const tomorrow = Date.now() + 24 * 3_600_000;
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(tomorrow);
    await visit()('All quiet');
    expect(texts()).toEqual(['All quiet', 'All quiet']);
  });
});
