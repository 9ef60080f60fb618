/*
 * Draws a labelled input and reports each edit to its owner, without storing the text itself. The
 * owner has to pass the new text back through `value`, because the check for a missing entry looks
 * there and not at the input. What the component does remember is whether it was ever edited.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
  signal,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { alertCircleOutline } from 'ionicons/icons';
import { Fault } from '../../../core/widgets/fields/fault';

// Registers the icon when the module loads; the template refers to it by name only.
addIcons({ alertCircleOutline });

/**
 * A line of text in a form. One that has to be filled in is marked while it is empty, but not before it was edited or
 * somebody has tried to save.
 */
@Component({
  selector: 'text-line',
  imports: [Fault, IonIcon, IonInput],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      [autocomplete]="type() === 'password' ? 'new-password' : 'off'"
      [type]="type()"
      [label]="label()"
      [placeholder]="placeholder()"
      [readonly]="readonly()"
      [class.fixed]="readonly()"
      [fault]="isMissing() && 'Required'"
      [value]="value()"
      (ionInput)="enter($event.detail.value ?? '')"
    >
      @if (isMissing()) {
        <ion-icon slot="end" name="alert-circle-outline" aria-hidden="true" />
      }
    </ion-input>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .fixed {
      color: var(--ink-soft);
    }
    ion-icon {
      font-size: 1.5rem;
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextLine {
  readonly label = input.required<string>();
  readonly value = input.required<string | null | undefined>();
  readonly type = input<'text' | 'email' | 'password' | 'date' | 'tel'>('text');
  readonly placeholder = input('');
  readonly required = input(false, { transform: booleanAttribute });
  /** Somebody has tried to save. */
  readonly judged = input(false);
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly changed = output<string>();

  private readonly isEdited = signal(false);
  /**
   * Null, undefined and blanks alone all count as empty. A required field with the value "  " is
   * marked once it is edited or `judged` is set.
   */
  protected readonly isMissing = computed(
    () => this.required() && (this.judged() || this.isEdited()) && !this.value()?.trim(),
  );

  protected enter(text: string): void {
    // Not set back later, so a field that is filled in and then emptied is marked straight away.
    this.isEdited.set(true);
    this.changed.emit(text);
  }
}
