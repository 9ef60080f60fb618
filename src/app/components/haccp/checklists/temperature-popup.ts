/*
 * Shows the content of a popup that asks for a temperature, sharing signals with its opener
 * through `ASKED_TEMPERATURE`. While a thermometer is connected, the field is read-only and the
 * value comes from outside; otherwise what is typed goes back through the two-way binding.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  InjectionToken,
  type Signal,
  type WritableSignal,
} from '@angular/core';
import { TemperatureField } from '../../../domain/probes/temperature-field';

export interface AskedTemperature {
  temperature: WritableSignal<number | null>;
  /** A connected thermometer alone counts. */
  isMeasured: Signal<boolean>;
  /** Somebody wanted to save before there was a temperature. */
  isMissing: Signal<boolean>;
  /** As "Save" does. */
  submit(): void;
}

export const ASKED_TEMPERATURE = new InjectionToken<AskedTemperature>('asked temperature');

/**
 * The warning needs a null temperature too, so it goes as soon as one arrives, even while
 * `isMissing` is still true.
 */
@Component({
  selector: 'temperature-popup',
  imports: [TemperatureField],
  template: `
    <temperature-field
      label="Temperature"
      [autofocus]="!asked.isMeasured()"
      [readonly]="asked.isMeasured()"
      [(temperature)]="asked.temperature"
      (entered)="asked.submit()"
    />
    @if (asked.isMissing() && asked.temperature() === null) {
      <p role="alert">There is no temperature yet.</p>
    }
  `,
  styles: `
    :host {
      display: block;
      /* For what the field says beneath. */
      padding-bottom: var(--space-1);
      text-align: start;
    }
    p {
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TemperaturePopup {
  /**
   * The token has no default, so the popup needs an injector that provides it.
   */
  protected readonly asked = inject(ASKED_TEMPERATURE);
}
