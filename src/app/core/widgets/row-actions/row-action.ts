import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { addIcons } from 'ionicons';
import { pencilOutline, trashOutline } from 'ionicons/icons';

addIcons({ pencilOutline, trashOutline });

/** Those that most lists have look the same everywhere. */
const USUAL: Partial<Record<string, { icon: string; color?: string }>> = {
  Edit: { icon: 'pencil-outline' },
  Delete: { icon: 'trash-outline', color: 'danger' },
};

/** What can be done with a row that slides aside. Stands in its `<ion-item-options>`. */
@Component({
  selector: 'row-action',
  imports: [IonIcon, IonItemOption],
  template: `
    <ion-item-option [color]="color() ?? usual()?.color" (click)="choose($event)">
      @let name = icon() ?? usual()?.icon;
      @if (captioned()) {
        <ion-icon slot="top" aria-hidden="true" [name]="name" />
        {{ label() }}
      } @else {
        <ion-icon slot="icon-only" role="img" [name]="name" [attr.aria-label]="label()" />
      }
    </ion-item-option>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-item-option {
      min-width: 64px;
      text-transform: none;
    }
    ion-icon {
      font-size: 1.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RowAction {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly label = input.required<string>();
  /** Both may be left out for "Edit" and "Delete". */
  readonly icon = input<string>();
  readonly color = input<'danger' | 'dark' | 'medium' | 'success'>();
  /** The label stands below the icon, which does not say enough alone. */
  readonly captioned = input(false, { transform: booleanAttribute });
  readonly chosen = output();

  protected readonly usual = computed(() => USUAL[this.label()]);

  constructor() {
    afterNextRender(() => {
      // To a screen reader, a list has no other children.
      if (this.element.closest('ion-list')) this.element.setAttribute('role', 'listitem');
    });
  }

  protected choose(press: UIEvent): void {
    const row = this.element.closest('ion-item-sliding')!;
    void row.close();
    // Popups give the focus back to where it was: the actions are hidden by then. After a tap the list would move for it.
    if (press.detail === 0) {
      row
        .querySelector('actions-button ion-button')
        ?.shadowRoot?.querySelector('button')
        ?.focus({ preventScroll: true });
    }
    this.chosen.emit();
  }
}
