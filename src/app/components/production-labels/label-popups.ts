/*
 * Asks the questions and shows the messages that go with printing labels: which printer or
 * template, which number, and why something can't be printed. Both lists go through choose, which
 * hands the names and a signal to a small component inside the dialog and reads the signal once
 * the dialog has closed. Numbers go through askNumber and its popup. Callers must tell null, for a
 * cancelled question, from an answer that is empty or 0.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type WritableSignal,
} from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import type { LabelTemplate } from '../../../common/printing/label-template';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { ChoiceField } from '../../core/widgets/fields/choice-field';
import { NumberPopup } from './number-popup';

/**
 * Shared by choose, which creates it, and LabelChoice, which shows the options and writes the
 * pick.
 */
interface Choice {
  label: string;
  /** Each has its place in the list for an id. */
  options: readonly { id: string; name: string }[];
  /**
   * The id of the picked option, so its place in the list as text; null until something is picked.
   */
  picked: WritableSignal<string | null>;
}

/**
 * An interface doesn't exist at run time, so injecting a Choice needs a token.
 */
const CHOICE = new InjectionToken<Choice>('choice');

@Component({
  selector: 'label-choice',
  imports: [ChoiceField],
  template: `
    <choice-field
      [label]="choice.label"
      [options]="choice.options"
      text="name"
      [value]="choice.picked()"
      (chosen)="choice.picked.set($event)"
    />
  `,
  host: { style: 'display: block; margin-top: var(--space-4)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class LabelChoice {
  protected readonly choice = inject(CHOICE);
}

/** More than a roll holds is a slip of the finger. */
const MOST_LABELS = 999;

/** What the screens that print labels ask and say. */
@Injectable({ providedIn: 'root' })
export class LabelPopups {
  private readonly dialogs = inject(Dialogs);
  private readonly numbers = inject(NumberPopup);
  private readonly injector = inject(Injector);

  /** Null when the person picked none. */
  async choosePrinter(printers: readonly LabelPrinter[]): Promise<LabelPrinter | null> {
    // A printer without a name still gets an entry, which keeps the places of names and printers
    // equal.
    const names = printers.map(({ name }) => name ?? '');
    // "Cancel" and "Save" without a pick both end as null here, unlike in chooseTemplate.
    return (await this.choose('Select Printer', 'Printer', names, printers))?.chosen ?? null;
  }

  /** Null after "Cancel"; `chosen` is null when nothing was picked. */
  chooseTemplate(
    templates: readonly LabelTemplate[],
  ): Promise<{ chosen: LabelTemplate | null } | null> {
    const names = templates.map(({ description }) => description ?? '');
    return this.choose('Print Template', 'Template', names, templates);
  }

  /** Null after "Cancel", 0 when none was typed. */
  batchNumber(product: string): Promise<number | null> {
    return this.askNumber('Batch Number Required', product, 'Batch number', 0);
  }

  /** Null after "Cancel", 0 when none was typed. */
  countOfLabels(product: string, before: number): Promise<number | null> {
    return this.askNumber('Multiprint', product, 'Number of labels', before);
  }

  /** Says it when they are. */
  areTooMany(count: number): boolean {
    // 999 labels still pass, 1000 do not.
    if (count <= MOST_LABELS) return false;
    const text = `No more than ${MOST_LABELS} labels can be printed at once.`;
    // Not awaited, so the caller has its answer while the message is still open.
    void this.dialogs.alert(errorPopup(text));
    return true;
  }

  noPrinters(): Promise<void> {
    return this.dialogs.alert({
      icon: 'alert',
      title: 'No Printers Available',
      text: 'There is no printers available, please configure it before printing.',
    });
  }

  private async askNumber(
    title: string,
    subtitle: string,
    label: string,
    before: number,
  ): Promise<number | null> {
    const question = { title, subtitle, label, before, answers: ['Print'] };
    // With `??` a typed 0 stays 0; just a missing answer becomes null.
    return (await this.numbers.ask(question))?.number ?? null;
  }

  /** Null after "Cancel". */
  private async choose<T>(
    title: string,
    label: string,
    names: readonly string[],
    values: readonly T[],
  ): Promise<{ chosen: T | null } | null> {
    // A new signal for each question, so no earlier pick shows up in it.
    const picked = signal<string | null>(null);
    // The place serves as id, so values need none of their own and equal names stay apart: the
    // third option has the id "2" and leads to values[2].
    const options = names.map((name, place) => ({ id: String(place), name }));
    // The parent keeps the app's services within reach of the component; the child adds just this
    // question's Choice.
    const injector = Injector.create({
      parent: this.injector,
      providers: [{ provide: CHOICE, useValue: { label, options, picked } }],
    });
    const isAnswered = await this.dialogs.confirm(
      { title, component: LabelChoice, injector, closesWithScreen: true },
      { no: 'Cancel', yes: 'Save' },
    );
    const place = picked();
    // Null is tested before the conversion because Number(null) is 0 and would pick the first
    // value. A pick followed by "Cancel" is dropped.
    return isAnswered ? { chosen: place === null ? null : values[Number(place)] } : null;
  }
}
