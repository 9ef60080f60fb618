/*
 * Draws the inputs of a supplier's form and turns what was typed into what is sent. The draft
 * holds the text of touched fields, so an input shows the draft's text first and the stored one
 * where the draft has none. Typing goes through change into a new draft, and enteredSupplier trims
 * that draft and drops a malformed email.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import type { SupplierRecord } from '../../../../../common/transactions/supplier-records.service';
import { isEmailAddress } from '../../../../core/format/email-address';
import { Fault } from '../../../../core/widgets/fields/fault';

const FIELDS = [
  { name: 'name', label: 'Supplier Name (required)', type: 'text' },
  { name: 'code', label: 'Supplier Code', type: 'text' },
  { name: 'email', label: 'Email', type: 'email' },
  { name: 'phone', label: 'Phone', type: 'tel' },
  { name: 'contactName', label: 'Contact Name', type: 'text' },
  { name: 'web', label: 'Web Address', type: 'text' },
  { name: 'address1', label: 'Address Line 1', type: 'text' },
  { name: 'address2', label: 'Address Line 2', type: 'text' },
  { name: 'address3', label: 'Address Line 3', type: 'text' },
  { name: 'address4', label: 'Address Line 4', type: 'text' },
  { name: 'address5', label: 'Address Line 5', type: 'text' },
] as const;

type Field = (typeof FIELDS)[number]['name'];
/** What was typed; fields that nobody has touched are missing. */
export type SupplierDraft = Partial<Record<Field, string>>;

/**
 * A draft that starts from this has no missing fields, so enteredSupplier returns '' for what
 * nobody typed instead of leaving it out.
 */
export const EMPTY_SUPPLIER = Object.fromEntries(FIELDS.map(({ name }) => [name, ''])) as Record<
  Field,
  string
>;

/** As it is sent: an address that is none is left out. */
export function enteredSupplier(draft: SupplierDraft): SupplierDraft {
  // Trimmed before the check, so that blanks around an address do not make it malformed.
  const { email, ...others } = Object.fromEntries(
    Object.entries(draft).map(([field, text]) => [field, text.trim()]),
  ) as SupplierDraft;
  // An emptied email passes as '', so clearing it is sent; "orders@" is dropped while the other
  // fields still go.
  return email === undefined || isMalformed(email) ? others : { ...others, email };
}

function isMalformed(email: string): boolean {
  return !!email && !isEmailAddress(email);
}

/** What somebody sets up of a supplier. */
@Component({
  selector: 'supplier-fields',
  imports: [Fault, IonInput],
  template: `
    @for (field of fields; track field.name) {
      <ion-input
        fill="outline"
        labelPlacement="stacked"
        [label]="field.label"
        [type]="field.type"
        [fault]="faultOf(field.name)"
        [value]="draft()[field.name] ?? stored()[field.name]"
        (ionInput)="change(field.name, $event.detail.value ?? '')"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierFields {
  readonly stored = input<Partial<SupplierRecord>>({});
  readonly draft = model.required<SupplierDraft>();
  readonly showsMissing = input(false);
  protected readonly fields = FIELDS;

  protected faultOf(field: Field): string | false {
    // With ?? a field that was emptied counts as empty and does not fall back to the stored text.
    const text = (this.draft()[field] ?? this.stored()[field] ?? '').trim();
    if (field === 'name') return this.showsMissing() && !text && 'Required';
    // Looks at the draft alone: a stored email that is no address shows no fault until somebody
    // types in the field.
    if (field !== 'email' || !isMalformed(this.draft().email?.trim() ?? '')) return false;
    const { email } = this.stored();
    return `Not an e-mail address: ${email ? `${email} stays` : 'it is left out'}`;
  }

  protected change(field: Field, text: string): void {
    // A new object, because a signal that gets the same reference back tells nobody of a change.
    this.draft.update((draft) => ({ ...draft, [field]: text }));
  }
}
