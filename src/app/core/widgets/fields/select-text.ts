import type { IonInput } from '@ionic/angular/ion-input';

/**
 * For a field that gains the focus: its first key replaces the whole text. The input's own `select()` would also take
 * the focus, and fight for it without end with a list that is closing.
 *
 *     <ion-input #quantity (ionFocus)="selectText(quantity)" />
 */
export async function selectText(field: IonInput): Promise<void> {
  const input = await field.getInputElement();
  input.setSelectionRange(0, input.value.length);
}
