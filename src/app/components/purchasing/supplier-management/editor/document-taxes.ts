/*
 * Lists the tax lines of the document in hand and offers to edit or delete each. The rows come
 * from DocumentLines, which also removes them, while editing goes through DocumentTax.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { DocumentInHand } from './document-in-hand';
import { DocumentLines } from './document-lines';
import { DocumentTax } from './document-tax';

/** The tax lines of the document: one, unless it came with more. */
@Component({
  selector: 'document-taxes',
  imports: [IonItem, IonItemOptions, IonItemSliding, RowAction],
  template: `
    @for (row of lines.taxes(); track row.id) {
      <ion-item-sliding [disabled]="!inHand.canChangeDetails()">
        <ion-item lines="none">
          <div class="line">
            <button
              type="button"
              class="product"
              [disabled]="!inHand.canChangeDetails()"
              (click)="tax.edit(row)"
            >
              <strong>
                {{ row.line().lineItemDescription }}
                @if (row.line().newLine && !inHand.isNew) {
                  <span class="badge">Added</span>
                }
              </strong>
            </button>
            <span>Amount: {{ row.line().taxAmount }}</span>
            @if (row.error(); as error) {
              <p class="error" role="alert">{{ error }}</p>
            }
          </div>
        </ion-item>
        <ion-item-options side="end">
          <row-action label="Edit" (chosen)="tax.edit(row)" />
          <row-action label="Delete" (chosen)="lines.remove(row)" />
        </ion-item-options>
      </ion-item-sliding>
    } @empty {
      <p class="empty-note">No taxes</p>
    }
  `,
  styleUrl: './document-line.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentTaxes {
  /**
   * canChangeDetails locks a row twice, since a tap and a swipe lead to the same edit: it disables
   * the button and the sliding. isNew hides the "Added" badge on a new document, where it would
   * tell nothing.
   */
  protected readonly inHand = inject(DocumentInHand);
  protected readonly lines = inject(DocumentLines);
  /**
   * edit only sets signals in this service and shows nothing here, so the tax dialog must be given
   * the same instance to open for the row.
   */
  protected readonly tax = inject(DocumentTax);
}
