/*
 * Shows the fields of the document's header and passes on what is typed. The values are read from
 * the header in `DocumentInHand`, and changes go back there; the form itself only remembers which
 * fields have been left. The due date takes a way of its own through `DocumentHeading`, which can
 * refuse a day in the past.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { DeviceFacts } from '../../../../../platform/ports';
import { Clock } from '../../../../core/clock';
import { moneyFault } from '../../../../core/format/amounts';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { DocumentHeading } from './document-heading';
import { DocumentInHand } from './document-in-hand';
import type { DocumentHeader } from './document-records';

interface TextField {
  /**
   * Each name is also a key of the header, so one set of handlers can read and write all text
   * fields.
   */
  name: 'yourRef' | 'partnerNetTransactionTotal' | 'partnerTaxTransactionTotal';
  label: string;
  isRequired: boolean;
  isAmount?: true;
}

/** What people fill in of the document itself. */
@Component({
  selector: 'document-heading-form',
  imports: [ChoiceField, Fault, IonInput],
  templateUrl: './document-heading-form.view.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(140px, 1fr));
      gap: var(--space-3);
    }
    ion-input,
    choice-field {
      text-align: start;
    }
    /* What is locked is still there to be read. */
    .input-disabled {
      opacity: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentHeadingForm {
  protected readonly heading = inject(DocumentHeading);
  protected readonly inHand = inject(DocumentInHand);
  protected readonly today = inject(Clock).today();
  /** Elsewhere the field tells every turn of its wheel and every digit, so that only its last value counts. */
  protected readonly isAndroid = inject(DeviceFacts).platform === 'android';

  protected readonly textFields = computed<TextField[]>(() => {
    const { type, requireYourRef, config } = this.inHand;
    // No text field is offered while there is no document type, nor for a transfer.
    if (!type || type.isTransfer) return [];
    const reference = {
      name: 'yourRef',
      label: 'Partner Ref',
      isRequired: requireYourRef(),
    } as const;
    const { purchasingShowPartnerNetGross: areShown, purchasingEnforcePartnerNetGrossMatch } =
      config();
    const isRequired = !!purchasingEnforcePartnerNetGrossMatch;
    // An outlet can demand what it does not show.
    if (!type.hasPartnerTotals || !(areShown || isRequired)) return [reference];
    // Both totals share one requirement: when they are shown but not enforced, they may stay
    // empty.
    const total = { isRequired, isAmount: true } as const;
    return [
      reference,
      { ...total, name: 'partnerNetTransactionTotal', label: 'Partner Net' },
      { ...total, name: 'partnerTaxTransactionTotal', label: 'Partner Tax' },
    ];
  });
  /** The fields that somebody has been in. */
  private readonly touched = signal<readonly string[]>([]);

  protected faultOf({ name, isRequired, isAmount }: TextField): string {
    const text = this.inHand.header()?.[name]?.trim() ?? '';
    // Blanks count as empty. The fault waits until the field has been left once, so that a new
    // form does not open with complaints.
    if (isRequired && !text && this.touched().includes(name)) return 'Required';
    return isAmount ? moneyFault(text) : '';
  }

  protected typed({ name }: TextField, text: string): void {
    // Stored as typed; only the check in `faultOf` trims the text.
    this.change({ [name]: text });
  }

  protected left({ name }: TextField): void {
    // A name may be in the list several times, which does no harm as only its presence is asked
    // for.
    this.touched.update((names) => [...names, name]);
  }

  private change(changes: Partial<DocumentHeader>): void {
    void this.inHand.change(changes);
  }

  protected dateChanged({ value }: HTMLIonInputElement): void {
    const transactionDate = String(value ?? '') || null;
    // An emptied field becomes null. The comparison keeps a day that the header already has from
    // being stored again.
    if (transactionDate !== this.inHand.header()?.transactionDate) this.change({ transactionDate });
  }

  protected dueDateChanged({ value }: HTMLIonInputElement): void {
    const dueDate = String(value ?? '');
    // Null and the empty text count as equal here, so leaving an empty field does nothing. The
    // comparison also spares a stored day that is already past: `updateDueDate` would refuse it
    // and take it out, though nobody had changed it.
    if (dueDate !== (this.inHand.header()?.dueDate ?? '')) void this.heading.updateDueDate(dueDate);
  }
}
