import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/**
 * Stands where a list would be that could not be loaded, or above its old entries. What can be done all the same may
 * stand between the tags.
 */
@Component({
  selector: 'not-loaded',
  imports: [IonButton],
  template: `
    <div role="status">
      <p>{{ what() }} could not be {{ isOld() ? 'refreshed' : 'loaded' }}</p>
      <p class="more"><ng-content /></p>
    </div>
    <ion-button fill="clear" (click)="again.emit()">Try Again</ion-button>
  `,
  // As high as the heading of the list in whose place it stands: what is below stays where it is.
  styles: `
    :host {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      min-height: 58px;
      padding: 0 var(--space-1) 0 var(--space-4);
      background: var(--surface);
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
    div {
      flex: 1;
      padding: var(--space-2) 0;
    }
    p {
      margin: 0;
      line-height: 1.3;
    }
    .more {
      font-size: 1rem;
      color: var(--ink-soft);
    }
    ion-button {
      flex: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotLoaded {
  /** As the text begins, such as "The orders". */
  readonly what = input.required<string>();
  readonly isOld = input(false, { transform: booleanAttribute });
  readonly again = output();
}
