import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { RequestFailure } from '../../../common/http/server-http';
import { fakePlatform } from '../../../testing/fake-platform';
import { later } from '../../../testing/fake-server';
import { SendOnce, type SendOutcome } from './send-once';

const KEY = 'absence 77';
const failure = (status: number) => new RequestFailure(status, '', null);

describe('a record that is sent', () => {
  const find = vi.fn<(earlier: object) => Promise<{ id: string } | null>>();
  const post = vi.fn<(stored: { id: string } | null) => Promise<SendOutcome>>();
  const send = (mark: object = {}) => TestBed.inject(SendOnce).send(KEY, { mark, find, post });

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: fakePlatform() });
    find.mockReset().mockResolvedValue(null);
    post.mockReset().mockResolvedValue({ isSaved: true });
  });

  it.each<[string, () => Promise<SendOutcome>, boolean]>([
    ['was saved', async () => ({ isSaved: true }), false],
    ['was refused', async () => ({ isSaved: false }), false],
    ['was refused with an error', () => Promise.reject(failure(400)), false],
    ['got an answer that leaves it open', async () => ({ isSaved: null }), true],
    ['got no answer', () => Promise.reject(failure(0)), true],
    ['got none from behind a gateway', () => Promise.reject(failure(504)), true],
    ['was not dealt with to its end', () => Promise.reject(new Error('disk full')), true],
  ])('is looked for before the next post when it %s: %s', async (_what, answer, isAsked) => {
    post.mockImplementationOnce(answer);
    await send({ day: 'Monday' }).catch(() => undefined);
    expect(TestBed.inject(SendOnce).isUnanswered(KEY)).toBe(isAsked);
    await send({ day: 'Tuesday' });
    expect(find.mock.calls).toEqual(isAsked ? [[{ day: 'Monday' }]] : []);
    expect(post).toHaveBeenCalledTimes(2);
  });

  it('updates what the service has of it until that is saved, also after a restart', async () => {
    post.mockRejectedValueOnce(failure(0)).mockRejectedValueOnce(failure(400));
    find.mockResolvedValue({ id: '900' });
    await send({ day: 'Monday' }).catch(() => undefined);
    await send({ day: 'Tuesday' }).catch(() => undefined);

    const restarted = Injector.create({ providers: [SendOnce], parent: TestBed.inject(Injector) });
    await restarted.get(SendOnce).send(KEY, { mark: {}, find, post });
    expect(find).toHaveBeenLastCalledWith({ day: 'Monday', storedId: '900' });
    expect(post.mock.calls).toEqual([[null], [{ id: '900' }], [{ id: '900' }]]);
    await send();
    expect(post).toHaveBeenLastCalledWith(null);
  });

  it('is not posted while the service cannot be asked', async () => {
    post.mockRejectedValueOnce(failure(0));
    await send().catch(() => undefined);
    find.mockRejectedValueOnce(failure(503));
    await expect(send()).rejects.toEqual(failure(503));
    expect(post).toHaveBeenCalledTimes(1);
    await send();
    expect(find).toHaveBeenCalledTimes(2);
  });

  it('waits for what becomes of the post before it', async () => {
    const first = later<SendOutcome>();
    post.mockReturnValueOnce(first.promise);
    const answers = Promise.allSettled([send(), send()]);
    await vi.waitFor(() => expect(post).toHaveBeenCalled());
    expect(find).not.toHaveBeenCalled();
    first.reject(failure(0));
    expect((await answers).map(({ status }) => status)).toEqual(['rejected', 'fulfilled']);
    expect(find).toHaveBeenCalledTimes(1);
  });
});
