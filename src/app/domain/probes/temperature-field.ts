import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { alertCircle } from 'ionicons/icons';
import { withOtherSign } from '../../core/format/amounts';
import { NgEnter } from '../../core/widgets/enter-key.directive';
import { selectText } from '../../core/widgets/fields/select-text';
import { ProbeCommunicationService } from './probe-communication.service';
import { ProbeService } from './probe.service';
import { TemperatureMeasureUnitService } from './temperature-measure-unit.service';
import { degreesIn, temperatureText } from './temperature-text';

interface Entry {
  text: string;
  /** By hand, in place of what the screen gave. */
  typed: boolean;
  /** By the connected probe. */
  measured?: boolean;
}

/**
 * A temperature in the outlet's unit, typed or given by the screen, such as from `<probe-picker>`. What is typed
 * stays until the field is left empty, or the probe's button is pressed.
 *
 *     <temperature-field label="Temperature*" required [(temperature)]="reading" (entered)="save()" />
 */
@Component({
  selector: 'temperature-field',
  imports: [IonButton, IonIcon, IonInput, NgEnter],
  templateUrl: './temperature-field.view.html',
  styleUrl: './temperature-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TemperatureField {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  /** Marks the field once it has been left empty. */
  readonly required = input(false, { transform: booleanAttribute });
  /** The figure stays as clear while nobody may type, such as where a connected probe alone counts. */
  readonly readonly = input(false, { transform: booleanAttribute });
  /** Opens ready to be typed into. */
  readonly autofocus = input(false, { transform: booleanAttribute });
  /** Null while the field holds no number. */
  readonly temperature = model<number | null>(null);
  /** The Enter key: whoever types needs to find no button with wet hands. */
  readonly entered = output();

  private readonly probes = inject(ProbeService);
  private readonly probe = inject(ProbeCommunicationService);
  private readonly units = inject(TemperatureMeasureUnitService);
  private readonly field = viewChild.required(IonInput);

  protected readonly unit = computed(() => this.units.inUse().shortName);
  protected readonly entry = linkedSignal<number | null, Entry>({
    source: this.temperature,
    computation: (degrees, previous) => {
      const entry = previous?.value;
      if (entry?.typed && degreesIn(entry.text) === degrees) return entry;
      if (degrees === null) return { text: '', typed: false };
      // What follows a reading is one: a phone that wakes up tells of the last one and of the lost link at once.
      const measured =
        entry?.measured || degrees === untracked(() => this.probes.getSelectedDevice()?.reading());
      return { text: String(degrees), typed: false, measured };
    },
  });
  /** It may be that of the fridge before. */
  protected readonly isLastReading = computed(
    () => !!this.entry().measured && !this.probes.getSelectedDevice(),
  );
  protected readonly hasFocus = signal(false);
  private readonly leftEmpty = linkedSignal({ source: this.temperature, computation: () => false });
  protected readonly isMissing = computed(() => this.required() && this.leftEmpty());

  constructor() {
    addIcons({ alertCircle });
    afterNextRender(() => {
      if (this.autofocus()) void this.focus();
    });
    effect(() => {
      if (!this.entry().typed) untracked(() => this.probe.resume());
    });
    inject(DestroyRef).onDestroy(() => this.probe.resume());
    // The first key replaces the whole figure, also one that a reading has just renewed.
    afterRenderEffect(() => {
      if (this.hasFocus() && !this.readonly() && !this.entry().typed) void selectText(this.field());
    });
  }

  protected type(typed: string | number | null | undefined): void {
    // At once: the next reading must not take the place of the first key.
    this.probe.hold();
    const text = temperatureText(String(typed ?? ''));
    this.entry.set({ text, typed: true });
    this.temperature.set(degreesIn(text));
    // Also where the text stays the same, since a key was left out.
    this.field().value = text;
  }

  /** The numeric keyboards of phones lack a minus. */
  protected changeSign(): void {
    this.type(withOtherSign(this.entry().text));
    if (this.temperature() === null) void this.focus();
  }

  protected leave(): void {
    this.hasFocus.set(false);
    if (this.temperature() !== null) return;
    this.entry.set({ text: '', typed: false });
    this.leftEmpty.set(true);
  }

  /** The keyboard makes room for what follows, unless there is something to type still. */
  protected async enter(): Promise<void> {
    if (this.temperature() !== null) (await this.field().getInputElement()).blur();
    this.entered.emit();
  }

  private async focus(): Promise<void> {
    (await this.field().getInputElement()).focus();
  }
}
