import { computed, inject, Injectable, signal } from '@angular/core';
import { type MessageRecord, MessageService } from '../../../../common/messages/message.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { inTime } from '../../../core/async/in-time';
import { LatestRun } from '../../../core/async/latest-run';
import { EventBus } from '../../../core/event-bus';
import { deleteMessage } from './message-deletion';

const PAGE_SIZE = 30;

/** The messages of whoever is there, as far as their pages have been loaded. */
@Injectable()
export class InboxMessages {
  private readonly client = inject(MessageService);
  private readonly events = inject(EventBus);
  private readonly personId = inject(LocalStorageService).get('currentPersonId');
  private readonly loads = new LatestRun();
  private readonly loaded = signal<readonly MessageRecord[]>([]);
  private readonly state = signal<'new' | 'loading' | 'failed' | 'known'>('new');
  /** The next one to ask for. */
  private page = 0;

  private readonly enableInfiniteScroll = signal(true);
  private readonly check = signal<object | null>({});
  /**
   * Whether the end of the list is in view is to be checked; each new object asks for a new check. Null while a page loads,
   * while the list is searched, and once there is no further page.
   */
  readonly endCheck = computed(() => (this.enableInfiniteScroll() ? this.check() : null));

  /** The newest first. */
  readonly messages = computed(() => [...this.loaded()].sort(newestFirst('sendTime')));
  readonly isEmpty = computed(() => this.state() === 'known' && !this.loaded().length);
  readonly isLoading = computed(() => this.state() === 'loading');
  readonly hasFailed = computed(() => this.state() === 'failed');

  /** The end of the list is in view. */
  async getMessagesInfiniteScroll(): Promise<void> {
    if (this.isLoading()) return;
    const { page } = this;
    if (await this.load(page)) this.page = page + 1;
  }

  async getMessages(): Promise<void> {
    if (await this.loadAnew()) this.page = 1;
  }

  /** The first page is asked for once more when the end comes into view. */
  async doRefresh(): Promise<void> {
    if (await this.loadAnew()) this.events.emit('notifications-update');
  }

  /** Only what is loaded is searched, and no more loads meanwhile. */
  stopInfiniteScroll(): void {
    this.enableInfiniteScroll.set(false);
  }

  /** After a page that was empty or failed, too. */
  renewInfiniteScroll(): void {
    this.enableInfiniteScroll.set(true);
    this.check.set({});
  }

  /** It is gone at once. When it could not be deleted it comes back, and the promise rejects. */
  async delete(message: MessageRecord): Promise<void> {
    const check = this.check();
    // The end of the list may move into view.
    this.check.set(null);
    this.loaded.update((loaded) => loaded.filter(({ id }) => id !== message.id));
    try {
      await deleteMessage(this.client, message.id);
    } catch (error) {
      this.add([message]);
      this.check.set(check);
      throw error;
    }
    this.events.emit('notifications-update');
    await inTime(this.getMessages());
  }

  /** Tells how many could not be deleted. */
  async deleteAll(messages: readonly MessageRecord[]): Promise<number> {
    const deletions = messages.map(({ id }) => deleteMessage(this.client, id));
    const results = await Promise.allSettled(deletions);
    this.events.emit('notifications-update');
    await inTime(this.getMessages());
    return results.filter(({ status }) => status === 'rejected').length;
  }

  private loadAnew(): Promise<boolean> {
    this.page = 0;
    this.loaded.set([]);
    return this.load(0);
  }

  /** False when there is nothing on that page, it failed, or the list is loaded anew meanwhile. */
  private async load(page: number): Promise<boolean> {
    const isLatest = this.loads.start();
    this.check.set(null);
    this.state.set('loading');
    const request = this.client.getPage(this.personId, { page, pageSize: PAGE_SIZE });
    const answer = await request.catch(() => 'failed' as const);
    if (!isLatest()) return false;
    this.state.set(answer === 'failed' ? 'failed' : 'known');
    const items = answer === 'failed' ? null : answer?.items;
    if (!Array.isArray(items) || !items.length) return false;
    this.add(items.filter((item) => item !== null).sort(newestFirst('sendDate')));
    this.check.set({});
    return true;
  }

  private add(messages: readonly MessageRecord[]): void {
    const listed = new Map(this.loaded().map((message) => [message.id, message]));
    for (const message of messages) {
      if (!message.deleted && !listed.has(message.id)) listed.set(message.id, message);
    }
    this.loaded.set([...listed.values()]);
  }
}

/** What has no such time stays in its order, behind the others. */
function newestFirst(field: 'sendDate' | 'sendTime') {
  return (one: MessageRecord, other: MessageRecord): number => {
    const [a, b] = [one[field] ?? '', other[field] ?? ''];
    if (a === b) return 0;
    return a === '' || (b !== '' && a < b) ? 1 : -1;
  };
}
