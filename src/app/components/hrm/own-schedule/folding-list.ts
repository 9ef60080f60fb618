import { booleanAttribute, ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonList } from '@ionic/angular/ion-list';

/** Rows that show at a tap on their heading. */
@Component({
  selector: 'folding-list',
  imports: [IonList],
  template: `
    <button type="button" [attr.aria-expanded]="open()" (click)="open.set(!open())">
      <span class="name">{{ heading() }}</span>
      @if (count() !== undefined) {
        <span class="count">{{ count() }}</span>
      }
    </button>
    @if (open()) {
      <ion-list><ng-content /></ion-list>
    }
  `,
  styleUrl: './folding-list.css',
  host: { '[class.available]': 'available()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FoldingList {
  readonly heading = input.required<string>();
  readonly count = input<number>();
  /** In the colour of what there is to be had. */
  readonly available = input(false, { transform: booleanAttribute });
  readonly open = model.required<boolean>();
}
