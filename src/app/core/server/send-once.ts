import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { Clock } from '../clock';
import { digestOf } from './digest';
import { isRefusal } from './refusal';

/** What became of a record that was posted. */
export interface SendOutcome {
  /** Null when the service's answer leaves it open. */
  isSaved: boolean | null;
}

/** How a feature posts a new record, and how it finds again what the service has of it. */
export interface Posting<
  Mark extends object,
  Stored extends { id: string },
  Outcome extends SendOutcome,
> {
  /** What `find` needs to know the record by. */
  mark: Mark;
  /** Asks the service for the record that an earlier post left there; `storedId` is its id if it was found before. */
  find(earlier: Mark & { storedId?: string }): Promise<Stored | null>;
  /** Sends the record as a new one, or brings up to date what the service has of it. */
  post(stored: Stored | null): Promise<Outcome>;
}

/**
 * A new record of which the device keeps no copy: it belongs to the visit of its form, however it is changed there. From
 * another visit it is the same only if nothing in it differs.
 */
export interface TypedRecord {
  /** What it is and where it belongs, such as "supplier of 9". */
  kind: string;
  /** The same object as long as the form is open. */
  form: object;
  /** All that tells it from others of its kind. */
  content: object;
}

/** What is remembered of a typed record. */
interface TypedMark {
  typedAt?: number;
}

const KEY: WorkSetting = 'unansweredPosts';
/** Milliseconds after which the same entries are another record: who has to type something again does so soon. */
const TYPED_AGAIN = 12 * 3_600_000;

/**
 * Posts new records so that none is stored twice. A post without an answer may have been stored all the same: that is
 * remembered, over a restart too, and the service is asked before the record is posted again.
 *
 *     this.sendOnce.send(`order ${localId}`, { mark, find, post });
 */
@Injectable({ providedIn: 'root' })
export class SendOnce {
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly underWay = new Map<string, Promise<unknown>>();
  /** What each form has sent last. */
  private readonly sentLast = new WeakMap<object, { kind: string; key: string }>();

  /** A text names the record among all that the app sends. Rejects with what `find` or `post` rejects with. */
  async send<Mark extends object, Stored extends { id: string }, Outcome extends SendOutcome>(
    record: string | TypedRecord,
    posting: Posting<Mark, Stored, Outcome>,
  ): Promise<Outcome> {
    const key = typeof record === 'string' ? record : this.takeAlong(record);
    if (typeof record !== 'string') {
      posting = { ...posting, mark: { ...posting.mark, typedAt: this.clock.now() } };
    }
    const next = () => this.post(key, posting);
    // What became of the post before this one decides how this one goes.
    const sending = (this.underWay.get(key) ?? Promise.resolve()).then(next, next);
    this.underWay.set(key, sending);
    try {
      return await sending;
    } finally {
      if (this.underWay.get(key) === sending) this.underWay.delete(key);
    }
  }

  /** The service may have the record, though it has not said so. */
  isUnanswered(record: string | TypedRecord): boolean {
    return (typeof record === 'string' ? record : keyOf(record)) in this.unanswered();
  }

  /** The mark of a post without an answer: what the service may have of the record. */
  unansweredMark<Mark extends object>(record: string): Mark | undefined {
    return this.unanswered()[record] as Mark | undefined;
  }

  private async post<
    Mark extends object,
    Stored extends { id: string },
    Outcome extends SendOutcome,
  >(key: string, { mark, find, post }: Posting<Mark, Stored, Outcome>): Promise<Outcome> {
    const earlier = this.unanswered()[key] as (Mark & { storedId?: string }) | undefined;
    const stored = earlier ? await find(earlier) : null;
    this.note(key, stored ? { ...earlier, storedId: stored.id } : mark);
    try {
      const outcome = await post(stored);
      // What the service has of an earlier post is still to be brought up to date.
      if (outcome.isSaved || (outcome.isSaved === false && !stored)) this.forget(key);
      return outcome;
    } catch (error) {
      if (isRefusal(error) && !stored) this.forget(key);
      throw error;
    }
  }

  /** What was changed in its form takes the post without an answer along. */
  private takeAlong(record: TypedRecord): string {
    const { kind, form } = record;
    const key = keyOf(record);
    const last = this.sentLast.get(form);
    this.sentLast.set(form, { kind, key });
    const before = last?.kind === kind ? last.key : '';
    const { [before]: own, ...others } = this.unanswered();
    const isRecent = ([, { typedAt }]: [string, TypedMark]) =>
      !typedAt || typedAt > this.clock.now() - TYPED_AGAIN;
    const recent = Object.fromEntries(Object.entries(others).filter(isRecent));
    this.storage.set(KEY, own ? { ...recent, [key]: own } : recent);
    return key;
  }

  private note(key: string, mark: object): void {
    this.storage.set(KEY, { ...this.unanswered(), [key]: mark });
  }

  private forget(key: string): void {
    const { [key]: _, ...others } = this.unanswered();
    this.storage.set(KEY, others);
  }

  private unanswered(): Record<string, object> {
    return this.storage.getObject(KEY);
  }
}

function keyOf({ kind, content }: TypedRecord): string {
  return `${kind} ${digestOf(content)}`;
}
