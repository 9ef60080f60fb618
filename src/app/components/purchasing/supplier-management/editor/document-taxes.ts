import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { addIcons } from 'ionicons';
import { pencilOutline, trashOutline } from 'ionicons/icons';
import { DocumentInHand } from './document-in-hand';
import { DocumentLines } from './document-lines';
import { DocumentTax } from './document-tax';

addIcons({ pencilOutline, trashOutline });

/** The tax lines of the document: one, unless it came with more. */
@Component({
  selector: 'document-taxes',
  imports: [IonIcon, IonItem, IonItemOption, IonItemOptions, IonItemSliding],
  template: `
    @for (row of lines.taxes(); track row.id) {
      <ion-item-sliding #sliding [disabled]="!inHand.canChangeDetails()">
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
          <ion-item-option (click)="sliding.close(); tax.edit(row)">
            <ion-icon slot="icon-only" name="pencil-outline" role="img" aria-label="Edit" />
          </ion-item-option>
          <ion-item-option color="danger" (click)="sliding.close(); lines.remove(row)">
            <ion-icon slot="icon-only" name="trash-outline" role="img" aria-label="Delete" />
          </ion-item-option>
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
  protected readonly inHand = inject(DocumentInHand);
  protected readonly lines = inject(DocumentLines);
  protected readonly tax = inject(DocumentTax);
}
