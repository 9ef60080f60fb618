import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** Stands where a list would be that could not be loaded. */
@Component({
  selector: 'not-loaded',
  imports: [IonButton],
  template: `
    <p>{{ what() }} could not be loaded</p>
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
    p {
      flex: 1;
      margin: 0;
      line-height: 1.3;
    }
    ion-button {
      flex: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotLoaded {
  readonly what = input.required<string>();
  readonly again = output();
}
