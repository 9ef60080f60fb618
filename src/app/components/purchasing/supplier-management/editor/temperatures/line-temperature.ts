/*
 * Shows the temperature mark of one document line. `DocumentTemperatures` decides the state and
 * whether it can be tapped, and this component adds the icon and the words. A tap hands the row
 * back to that service, which asks for the temperature and updates the line's signal, and the mark
 * then follows by itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkOutline, thermometerOutline } from 'ionicons/icons';
import type { DocumentRow } from '../document-lines';
import { DocumentTemperatures } from './document-temperatures';

// The icons are registered when the module loads, and `MARKS` then refers to them by their names
// in kebab case.
addIcons({ alertCircleOutline, checkmarkOutline, thermometerOutline });

/**
 * The keys must match the states of `TemperatureMark`, as the state is used to look up the entry.
 * The template also picks the outlined button by the thermometer icon, so another icon for
 * `missing` or `unjudged` would change the fill as well.
 */
const MARKS = {
  missing: { icon: 'thermometer-outline', button: 'Need temperature check' },
  unjudged: { icon: 'thermometer-outline', button: 'Temperature Taken' },
  nonCompliant: { icon: 'alert-circle-outline', button: 'Temperature Non-Compliant' },
  compliant: { icon: 'checkmark-outline', button: 'Temperature Compliant' },
};

/** Below a product whose temperature counts: a button to enter it, or what was measured before. */
@Component({
  selector: 'line-temperature',
  imports: [IonButton, IonIcon],
  template: `
    @if (mark(); as its) {
      @if (its.isButton) {
        <ion-button
          [fill]="its.icon === 'thermometer-outline' ? 'outline' : 'solid'"
          [class]="its.state"
          (click)="temperatures.haccpEnterCheck(row())"
        >
          <ion-icon [name]="its.icon" aria-hidden="true" />
          {{ its.button }}
        </ion-button>
      } @else {
        <span class="badge" [class]="its.state">
          <ion-icon [name]="its.icon" aria-hidden="true" />
          {{ its.button.toLowerCase() }}
        </span>
      }
    }
  `,
  styles: `
    /* Takes no room without a mark. */
    :host {
      display: contents;
    }
    ion-button,
    .badge {
      grid-column: 1 / -1;
      justify-self: start;
    }
    ion-button {
      --padding-end: var(--space-2);
      --padding-start: var(--space-2);
      min-height: 48px;
      margin: 0;
      font-size: var(--text-small);
    }
    ion-button.compliant {
      --background: var(--success);
    }
    ion-button.nonCompliant {
      --background: var(--danger);
    }
    .badge {
      display: inline-flex;
      align-items: center;
      font-size: var(--text-small);
      color: var(--ink-soft);
    }
    .badge.nonCompliant {
      color: var(--danger);
    }
    ion-icon {
      margin-right: var(--space-1);
      font-size: 1.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LineTemperature {
  readonly row = input.required<DocumentRow>();

  protected readonly temperatures = inject(DocumentTemperatures);
  /**
   * A null mark passes through unchanged, and the template then draws nothing.
   */
  protected readonly mark = computed(() => {
    const mark = this.temperatures.mark(this.row());
    return mark && { ...mark, ...MARKS[mark.state] };
  });
}
