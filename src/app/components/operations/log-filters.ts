import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { DeviceFacts } from '../../../platform/ports';
import { OutletChoice } from '../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../domain/outlets/outlet-select';
import type { LogSearch } from './log-search';

/** Above a log: the text that it is searched for, its outlet and its period. */
@Component({
  selector: 'log-filters',
  imports: [IonButton, IonInput, IonSearchbar, OutletSelect],
  template: `
    @if (search().isOpen()) {
      <form role="search" (submit)="$event.preventDefault(); searched.emit()">
        <ion-searchbar
          type="search"
          enterkeyhint="search"
          autocorrect="off"
          [placeholder]="placeholder()"
          [value]="search().text()"
          (ionInput)="search().text.set($event.detail.value ?? '')"
          (keydown.enter)="$event.preventDefault(); searched.emit()"
        />
        <ion-button (click)="searched.emit()">Search</ion-button>
      </form>
    }
    @if (outlets.length > 1) {
      <outlet-select
        [outlets]="outlets"
        [outletId]="outletId()"
        (chosen)="outletChosen.emit($event)"
      />
    }
    <div class="period">
      @for (end of ends; track end.label) {
        @let day = search()[end.day];
        <ion-input
          type="date"
          fill="outline"
          labelPlacement="stacked"
          [label]="end.label"
          [value]="day()"
          (ionChange)="isAndroid && changeDay(end.day, $event.target.value)"
          (ionBlur)="isAndroid || changeDay(end.day, $event.target.value)"
        />
      }
    </div>
  `,
  styles: `
    :host {
      display: contents;
    }
    form,
    .period {
      display: flex;
      gap: var(--space-2);
      align-items: center;
    }
    .period > * {
      flex: 1;
      min-width: 0;
    }
    ion-searchbar.md {
      padding: 0;
    }
    ion-button {
      flex: none;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LogFilters {
  readonly search = input.required<LogSearch>();
  readonly placeholder = input.required<string>();
  readonly outletId = input.required<string>();
  readonly searched = output();
  readonly outletChosen = output<string>();
  readonly periodChanged = output();

  protected readonly outlets = inject(OutletChoice).allowed();
  /** Elsewhere the date field tells every turn of its wheel, and every key. */
  protected readonly isAndroid = inject(DeviceFacts).platform === 'android';
  protected readonly ends = [
    { label: 'From', day: 'from' },
    { label: 'To', day: 'to' },
  ] as const;

  protected changeDay(end: 'from' | 'to', value: string | number | null | undefined): void {
    const day = String(value ?? '');
    if (day === this.search()[end]()) return;
    this.search()[end].set(day);
    if (this.search().isPeriod()) this.periodChanged.emit();
  }
}
