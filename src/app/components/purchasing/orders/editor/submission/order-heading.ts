import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { DeliveryService } from '../../../../../../common/transactions/delivery.service';
import { DeviceFacts } from '../../../../../../platform/ports';
import { inTime } from '../../../../../core/async/in-time';
import { Clock } from '../../../../../core/clock';
import { underBriefOverlay } from '../../../../../core/dialogs/brief-overlay';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { NotePopup } from '../../../../../core/dialogs/note-popup';
import { CURRENT_SCREEN } from '../../../../../core/navigation/current-screen';
import { DUE_DATE_IN_PAST, isInPast } from '../../../due-date';
import { OrderCopy } from '../order-copy';
import { OrderInHand } from '../order-in-hand';
import { isDeliveryDay } from './delivery-days';

/** The order's due date, on a day on which the supplier comes, and its note. */
@Injectable()
export class OrderHeading {
  private readonly deliveries = inject(DeliveryService);
  private readonly facts = inject(DeviceFacts);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly notes = inject(NotePopup);
  private readonly copy = inject(OrderCopy);
  private readonly inHand = inject(OrderInHand);

  /** Weekdays as the service names them; null while they are not known, and then any day will do. */
  private readonly dueDateDays = signal<readonly string[] | null>(null);
  /** The due date has been taken out, and the order is not saved until there is another. */
  readonly lacksDueDate = signal(false);

  constructor() {
    // An order that the service has may be due on any day.
    if (inject(CURRENT_SCREEN).params['orderState'] === 'viewOrder') return;
    const supplierId = computed(() => this.inHand.header()?.partnerCompanyId);
    effect(() => {
      const id = supplierId();
      if (id) void this.loadDueDate(id);
    });
  }

  private async loadDueDate(supplierId: string): Promise<void> {
    try {
      const schedule = await this.deliveries.getDeliveryScheduleForSupplier(supplierId);
      this.dueDateDays.set(schedule?.days?.map(({ dayOfWeek }) => dayOfWeek) ?? []);
    } catch (error) {
      console.error(error);
    }
  }

  /** Takes the day from the field; empty when the field is. */
  async updateDueDate(dueDate: string): Promise<void> {
    const isRefused = !!dueDate && this.facts.hasDevice && isInPast(dueDate, this.clock.today());
    this.showDueDate(dueDate);
    if (isRefused) {
      await this.dialogs.alert(DUE_DATE_IN_PAST, 'Ok');
      this.showDueDate('');
    } else if (dueDate && !this.isDeliveryDay(dueDate)) {
      await this.tellDeliveryDays();
    } else if (dueDate) {
      await this.store({ dueDate });
    }
  }

  /** Whether a new order may be saved with its due date. The person knows why not. */
  async checkDueDate(): Promise<boolean> {
    const header = this.inHand.header();
    if (!this.facts.hasDevice || !header || header.id) return true;
    if (isInPast(header.dueDate, this.clock.today())) {
      await this.dialogs.alert(
        { title: 'Warning', subtitle: "Can't select a due date in past!" },
        'Ok',
      );
      return false;
    }
    // An order can be written offline.
    if (!this.dueDateDays()) {
      const schedule = inTime(this.loadDueDate(header.partnerCompanyId));
      await underBriefOverlay(this.dialogs, schedule); // what is typed meanwhile would not be sent
    }
    if (this.isDeliveryDay(header.dueDate!)) return true;
    await this.tellDeliveryDays();
    return false;
  }

  async showNoteAlert(): Promise<void> {
    const transactionNote = await this.notes.edit(this.inHand.header()?.transactionNote);
    if (transactionNote === null) return;
    this.inHand.header.update((header) => header && { ...header, transactionNote });
    await this.store({ transactionNote });
  }

  private showDueDate(dueDate: string): void {
    this.inHand.header.update((header) => header && { ...header, dueDate: dueDate || null });
    this.lacksDueDate.set(!dueDate);
  }

  private isDeliveryDay(day: string): boolean {
    return isDeliveryDay(day, this.dueDateDays() ?? []);
  }

  private tellDeliveryDays(): Promise<void> {
    const text = this.dueDateDays()?.join('\n');
    return this.dialogs.alert({ title: 'Error', subtitle: 'Valid days', text }, 'Ok');
  }

  /** The order is sent with what the screen shows, whether or not the device could keep it. */
  private async store(changes: { dueDate: string } | { transactionNote: string }): Promise<void> {
    const { localId } = this.inHand;
    if (localId) await this.copy.storeHeader(localId, changes).catch(console.error);
  }
}
