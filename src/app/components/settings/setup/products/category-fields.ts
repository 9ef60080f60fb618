/*
 * Edits the name and code of a category for a form that owns the draft. Each input event sends a
 * new draft object up through the two-way model, and isComplete tells the form whether both texts
 * are there.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Fault } from '../../../../core/widgets/fields/fault';

/**
 * An empty text stands for nothing entered.
 */
export interface CategoryDraft {
  description: string;
  code: string;
}

export function isComplete({ description, code }: CategoryDraft): boolean {
  return !!description && !!code;
}

/** What somebody sets up of a product category. */
@Component({
  selector: 'category-fields',
  imports: [Fault, IonInput],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="Category Name (required)"
      [fault]="showsMissing() && !draft().description && 'Required'"
      [value]="draft().description"
      (ionInput)="draft.set({ ...draft(), description: $event.detail.value ?? '' })"
    />
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="Category Code (required)"
      [fault]="showsMissing() && !draft().code && 'Required'"
      [value]="draft().code"
      (ionInput)="draft.set({ ...draft(), code: $event.detail.value ?? '' })"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategoryFields {
  readonly draft = model.required<CategoryDraft>();
  /**
   * Stays false until the form turns it on, so an untouched form does not open with 'Required'
   * under both inputs.
   */
  readonly showsMissing = input(false);
}
