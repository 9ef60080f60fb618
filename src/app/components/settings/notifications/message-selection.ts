import { computed, type Signal, signal } from '@angular/core';
import type { MessageRecord } from '../../../../common/messages/message.service';

/** The messages of the list that are to be deleted together. */
export class MessageSelection {
  readonly multiSelectMode = signal(false);
  /** Holds also for what loads later. */
  readonly allNotificationsSelection = signal(false);
  private readonly ids = signal<ReadonlySet<string>>(new Set());
  readonly selected = computed(() => this.messages().filter((message) => this.has(message)));

  constructor(private readonly messages: Signal<readonly MessageRecord[]>) {}

  has({ id }: MessageRecord): boolean {
    return this.allNotificationsSelection() || this.ids().has(id);
  }

  begin(message: MessageRecord): void {
    this.ids.set(new Set([message.id]));
    this.multiSelectMode.set(true);
  }

  toggle({ id }: MessageRecord): void {
    const ids = new Set(this.selected().map((message) => message.id));
    if (!ids.delete(id)) ids.add(id);
    this.ids.set(ids);
    this.allNotificationsSelection.set(false);
  }

  selectAll(isOn: boolean): void {
    this.ids.set(new Set());
    this.allNotificationsSelection.set(isOn);
  }

  end(): void {
    this.selectAll(false);
    this.multiSelectMode.set(false);
  }

  /** Hands over what is selected. Of what stays in the list nothing is then, unless all are. */
  take(): readonly MessageRecord[] {
    const selected = this.selected();
    this.ids.set(new Set());
    return selected;
  }
}
