/*
 * Shows the facts of a label printer as plain text and offers its two offsets for editing. Neither
 * component changes the printer it is given: an edit is emitted as a partial record, which the
 * parent has to merge and pass back in. While the printer is null, the values stay blank.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';

/** What only the printer itself can tell. */
@Component({
  selector: 'printer-facts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      <dt>Identifier</dt>
      <dd>{{ printer()?.identifier }}</dd>
      <dt>Printer Type</dt>
      <dd>{{ printer()?.printerType }}</dd>
      <dt>Address</dt>
      <dd>{{ printer()?.printerAddress }}</dd>
      <dt>Model</dt>
      <dd>{{ printer()?.printerModel }}</dd>
      <dt>Serial Number</dt>
      <dd>{{ printer()?.serialNumber }}</dd>
      <dt>Firmware</dt>
      <dd>{{ printer()?.printerFirmware }}</dd>
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      gap: var(--space-2) var(--space-4);
      margin: 0;
    }
    dt {
      color: var(--ink-soft);
    }
    dd {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class PrinterFacts {
  readonly printer = input.required<LabelPrinter | null>();
}

/** Where the printer begins its labels, in dots. */
@Component({
  selector: 'printer-offsets',
  imports: [IonInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-input
      type="number"
      inputmode="numeric"
      fill="outline"
      labelPlacement="stacked"
      label="Top Offset"
      [value]="printer()?.topOffSet"
      (ionInput)="changed.emit({ topOffSet: wholeNumber($event.detail.value) })"
    />
    <ion-input
      type="number"
      inputmode="numeric"
      fill="outline"
      labelPlacement="stacked"
      label="Left Offset"
      [value]="printer()?.leftOffset"
      (ionInput)="changed.emit({ leftOffset: wholeNumber($event.detail.value) })"
    />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-3);
    }
  `,
})
export class PrinterOffsets {
  readonly printer = input.required<LabelPrinter | null>();
  /**
   * Carries only the offset that was edited. A cleared field emits its key with undefined, so a
   * parent that spreads it over the record removes the old value.
   */
  readonly changed = output<Pick<LabelPrinter, 'topOffSet' | 'leftOffset'>>();

  /**
   * Rounds to whole dots: "12.6" gives 13 and "-3" gives -3, while "abc" or an empty field gives
   * undefined.
   */
  protected wholeNumber(text: string | null | undefined): number | undefined {
    const number = Math.round(Number(text));
    // The text is tested as well because Number('') and Number(null) are 0, which would turn a
    // cleared field into a real offset. The text "0" is not empty and stays 0.
    return text && Number.isFinite(number) ? number : undefined;
  }
}
