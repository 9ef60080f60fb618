/*
 * Asks for a batch code and a use-by date in a popup and hands back both, or null. Each call of
 * edit makes its own signal and gives it to the fields through a child injector. The fields write
 * into it as the person types, and the OK button reads it out. Storing the result is left to the
 * caller.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import type { OrderLine } from '../order-records';

/** Empty where there is none. */
type Info = { batchCode: string; lineDate: string };

const INFO = new InjectionToken<WritableSignal<Info>>('additional info');

@Component({
  selector: 'additional-info-fields',
  imports: [IonInput],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="Batch Code:"
      [value]="info().batchCode"
      (ionInput)="change({ batchCode: $event.detail.value ?? '' })"
    />
    <ion-input
      type="date"
      fill="outline"
      labelPlacement="stacked"
      label="Use By Date:"
      [value]="info().lineDate"
      (ionInput)="change({ lineDate: $event.detail.value ?? '' })"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
      margin-top: var(--space-4);
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AdditionalInfoFields {
  protected readonly info = inject(INFO);

  protected change(changes: Partial<Info>): void {
    // Builds a new object, since a signal takes the same object for no change. Typing a batch code
    // keeps the date that is already there.
    this.info.update((info) => ({ ...info, ...changes }));
  }
}

/** The popup for the batch and the use-by date of goods that have arrived. */
@Injectable({ providedIn: 'root' })
export class AdditionalInfoPopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Null when they stay as they were. */
  async edit(line: OrderLine): Promise<Info | null> {
    // Missing values become empty strings, so a field that is cleared comes back as '' and not as
    // null.
    const info = signal<Info>({ batchCode: line.batchCode ?? '', lineDate: line.lineDate ?? '' });
    // Set by the OK button alone. OK without any typing still returns both values; null means that
    // the popup was closed another way.
    let saved: Info | null = null;
    await this.dialogs.open({
      title: 'Additional Info',
      text: `Please enter additional info for: ${line.lineItemDescription}:`,
      component: AdditionalInfoFields,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: INFO, useValue: info }],
      }),
      buttons: [
        { text: 'Cancel' },
        { text: 'OK', main: true, tapped: () => void (saved = info()) },
      ],
    }).closed;
    return saved;
  }
}
