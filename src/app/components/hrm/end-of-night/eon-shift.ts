import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import {
  chevronDownOutline,
  chevronUpOutline,
  createOutline,
  ellipsisHorizontal,
} from 'ionicons/icons';
import type { RosterSection } from '../../../../common/hrm/roster-records';
import { type ConfirmedShift, isLocked, type TimeSource, useSource } from './confirmed-shift';
import { NightShifts } from './night-shifts';
import { TypedTimes } from './typed-times';

addIcons({ chevronDownOutline, chevronUpOutline, createOutline, ellipsisHorizontal });

/** One shift of the end of night: its confirmed times, and where they can come from. */
@Component({
  selector: 'eon-shift',
  imports: [IonButton, IonIcon, IonInput, IonSelect, IonSelectOption, IonToggle],
  templateUrl: './eon-shift.view.html',
  styleUrl: './eon-shift.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EonShift {
  private readonly nights = inject(NightShifts);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly typed = inject(TypedTimes);

  readonly shift = input.required<ConfirmedShift>();
  readonly allowedSections = input.required<readonly RosterSection[]>();
  readonly menuOpened = output<Event>();

  protected readonly expanded = signal(false);
  protected readonly isLocked = computed(() => isLocked(this.shift()));
  protected readonly isFixed = computed(() => this.isLocked() || !!this.shift().status);

  protected readonly sources: { source: TimeSource; name: string }[] = [
    { source: 'ROSTERED', name: 'Scheduled' },
    { source: 'CLOCKED', name: 'Clocked' },
    { source: 'RULES', name: 'Rules' },
  ];

  scrollHere(): void {
    this.element.scrollIntoView({ block: 'center' });
  }

  protected chooseSection(sectionId: string): void {
    const userConfirmedSection = this.allowedSections().find(({ id }) => id === sectionId) ?? null;
    this.nights.change(this.shift(), (shift) => ({ ...shift, userConfirmedSection }));
  }

  protected reopen(): void {
    this.nights.change(this.shift(), (shift) => ({ ...shift, reconfirming: true }));
  }

  protected use(source: TimeSource, toggle: HTMLIonToggleElement): void {
    this.nights.change(this.shift(), (shift) => useSource(shift, source));
    // A source in use gives way only to another one.
    toggle.checked = this.nights.latest(this.shift())?.source === source;
  }
}
