import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import { type FieldKind, fieldsOf, isCounted, type ListedLine, QUANTITY } from './count-fields';
import { CountKeys } from './count-keys';
import { ALL_LOCATIONS } from './count-location-choice';
import { CountLocations } from './count-locations';
import { CountSheet } from './count-sheet';

addIcons({ checkmarkCircle, ellipseOutline });

/** A product with its quantity fields. */
@Component({
  selector: 'count-line',
  imports: [IonIcon],
  templateUrl: './count-line.view.html',
  styleUrl: './count-line.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.in-hand]': 'selectedKind() !== null',
    '[class.single]': 'fields().length === 1',
    '[class.locked]': '!sheet.custom()',
    '(click)': 'keys.hideKeyboard()',
  },
})
export class CountLineRow {
  readonly line = input.required<ListedLine>();

  private readonly locations = inject(CountLocations);
  protected readonly sheet = inject(CountSheet);
  protected readonly keys = inject(CountKeys);

  protected readonly entry = computed(() => this.sheet.entry(this.line())());
  protected readonly isCounted = computed(() => isCounted(this.entry()));
  protected readonly fields = computed(() => {
    const line = this.line();
    return fieldsOf(line).map((kind) => ({ kind, caption: line[`${kind}Description`] }));
  });
  /** The field of this line that is under the keypad. */
  protected readonly selectedKind = computed(() => {
    const field = this.keys.field();
    return field?.line.id === this.line().id ? field.kind : null;
  });
  /** Tells the lines of one product apart where all locations are listed. */
  protected readonly place = computed(() => {
    const line = this.line();
    if (this.locations.selectedLocation()?.id !== ALL_LOCATIONS || !('locationId' in line))
      return '';
    const location = this.locations.all().find(({ id }) => id === line.locationId);
    return location?.locationName ?? line.locationName;
  });

  protected quantity(kind: FieldKind): string {
    return this.entry()[QUANTITY[kind]];
  }

  protected showKeyboard(kind: FieldKind, tap: Event): void {
    tap.stopPropagation();
    this.keys.showKeyboard({ line: this.line(), kind });
  }
}
