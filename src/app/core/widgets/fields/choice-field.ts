import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { LoadedList } from '../../async/loaded-list';
import { NameChooser } from '../name-chooser/name-chooser';
import { Fault, type FaultText } from './fault';

/** So many are searched by name, over the whole screen. */
const MANY = 50;

/**
 * A choice with its label: gives the `id` of the option taken, or the option itself where they are plain texts.
 * An option with the id '' stands for no choice.
 *
 *     <choice-field label="Duty *" [options]="jobs()" text="description" [value]="jobId()" (chosen)="jobId.set($event)" />
 */
@Component({
  selector: 'choice-field',
  imports: [Fault, IonSelect, IonSelectOption, NameChooser],
  template: `
    <ion-select
      interface="popover"
      fill="outline"
      labelPlacement="stacked"
      [label]="label()"
      [placeholder]="placeholder()"
      [disabled]="disabled() || !choices().length"
      [fault]="fault()"
      [value]="chosenId()"
      [selectedText]="chosenText()"
      (ionChange)="choose($event.target, $event.detail.value)"
      (ionDismiss)="left.emit()"
    >
      @if (!names.record()) {
        @for (choice of choices(); track choice.id) {
          <ion-select-option [value]="choice.id">{{ choice.text }}</ion-select-option>
        }
      }
    </ion-select>
    @if (wasSearched() && names.record(); as all) {
      <name-chooser
        [what]="title()"
        [list]="names"
        [marked]="marked()"
        [(isOpen)]="isSearched"
        (chosen)="chosen.emit($any(choices()[all.indexOf($event)].id))"
        (closed)="left.emit()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    /* Names differ at their end. */
    ion-select::part(text) {
      padding: var(--space-3) 0;
      white-space: normal;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceField<T extends string | object> {
  readonly label = input.required<string>();
  /** Until there are some, nothing can be chosen. */
  readonly options = input.required<readonly T[] | null | undefined>();
  /** The field of an option that people read, or a function that puts it into words. */
  readonly text = input<keyof T | ((option: T) => string)>();
  /** The field that names an option. */
  readonly key = input<keyof T>('id' as keyof T);
  readonly value = input.required<string | null | undefined>();
  readonly placeholder = input<string>();
  readonly disabled = input(false);
  readonly fault = input<FaultText>();
  readonly chosen = output<IdOf<T>>();
  /** The list has closed, with a choice or without. */
  readonly left = output();

  protected readonly choices = computed(() =>
    (this.options() ?? []).map((option) => ({
      id: String(typeof option === 'string' ? option : option[this.key()]),
      text: this.wordsFor(option),
    })),
  );
  protected readonly chosenId = computed(() => String(this.value() ?? ''));
  /** Ionic itself would not notice when an option's text changes. */
  protected readonly chosenText = computed(
    () => this.choices().find(({ id }) => id === this.chosenId())?.text,
  );

  /** What is searched; null where they are few. */
  protected readonly names = new LoadedList<{ name: string }>();
  protected readonly marked = computed(() => {
    const index = this.choices().findIndex(({ id }) => id === this.chosenId());
    return this.names.record()?.[index] ?? null;
  });
  /** Without the mark of a field that is required, or is not. */
  protected readonly title = computed(() => this.label().replace(/ (\*|\(optional\))$/, ''));
  protected readonly isSearched = signal(false);
  /** Most choices of a screen are never opened. */
  protected readonly wasSearched = signal(false);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      const choices = this.choices();
      this.names.record.set(
        choices.length > MANY ? choices.map(({ text: name }) => ({ name })) : null,
      );
    });
    afterNextRender(() =>
      host.firstElementChild!.addEventListener('click', (tap) => this.search(tap), true),
    );
  }

  /** In place of Ionic's own list, which takes seconds for hundreds. */
  private search(tap: Event): void {
    if (!this.names.record() || this.disabled()) return;
    tap.stopImmediatePropagation();
    this.wasSearched.set(true);
    this.isSearched.set(true);
  }

  protected choose(select: HTMLIonSelectElement, id: IdOf<T>): void {
    // A choice shows once it holds: the screen may refuse it.
    select.value = this.chosenId();
    this.chosen.emit(id);
  }

  private wordsFor(option: T): string {
    const text = this.text();
    if (typeof text === 'function') return text(option);
    return String((text === undefined ? option : option[text]) ?? '');
  }
}

type IdOf<T> = T extends string ? T : T extends { id?: infer Id } ? Id & string : string;
