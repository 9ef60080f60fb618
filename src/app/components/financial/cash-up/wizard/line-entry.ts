/*
 * Shows the lines of one EntryLines and passes changes back to it, keeping no entries of its own.
 * The helpers turn a line's untyped values into what each kind of field displays, and choose and
 * enterDay turn input back into values. On save the EntryLines checks and marks its lines; a
 * finished list is emitted, otherwise the fault is shown.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  type OnInit,
  output,
} from '@angular/core';
import { DecimalPipe } from '@angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { hasValue } from './entered-values';
import type { Choice, EntryLine, EntryLines, LineField } from './entry-lines';

// ion-icon finds an icon by name only after it is registered, so this runs as the module loads.
addIcons({ addOutline });

const SELECT = 'Select';

/**
 * A step that asks for lines, under the words that stand between its tags. Gives the cash sheet's list once every line
 * that counts is complete.
 */
@Component({
  selector: 'line-entry',
  imports: [
    AmountField,
    ChoiceField,
    DecimalPipe,
    Fault,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    LoadState,
  ],
  templateUrl: './line-entry.view.html',
  styleUrl: './step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LineEntry<Item extends { total: number }> implements OnInit {
  readonly entries = input.required<EntryLines<Item>>();
  readonly done = output<Item[]>();

  protected readonly currency = inject(CurrencyLoadService).symbol;
  protected readonly select = SELECT;
  private readonly showFault = faultFinder();

  /**
   * Not in the constructor, because a required input cannot be read before it is set. Sources that
   * already hold something are not asked again.
   */
  ngOnInit(): void {
    for (const source of this.entries().sources) source.readMissing();
  }

  protected choicesOf({ from, text, canBeCleared }: LineField<Item>): readonly Choice[] {
    const choices = from!.record() ?? [];
    // An empty list stays empty, so "Select" does not stand there as if there were something to
    // choose.
    if (!canBeCleared || !choices.length) return choices;
    // The label goes under the field that people read: with text "description" the entry is { id,
    // description: 'Select' }.
    return [{ id: '', [text!]: SELECT }, ...choices];
  }

  protected choose(line: EntryLine, field: LineField<Item>, id: string): void {
    // The line keeps the whole record, which is what the cash sheet gets, and not its id. An id
    // that matches no record enters null, so the field is without a value again.
    const choice = field.from!.record()?.find((its) => its.id === id);
    this.entries().enter(line, field, choice ?? null);
  }

  protected idOf(line: EntryLine, { name }: LineField<Item>): string | undefined {
    return (line.values[name] as Choice | null | undefined)?.id;
  }

  protected textOf({ values }: EntryLine, { name }: LineField<Item>): string {
    return (values[name] as string | null | undefined) ?? '';
  }

  /**
   * NaN passes through, as ?? replaces only null and undefined.
   */
  protected amountOf({ values }: EntryLine, { name }: LineField<Item>): number | null {
    return (values[name] as number | null | undefined) ?? null;
  }

  /** A date that is changed is the start of that day. */
  protected enterDay(line: EntryLine, field: LineField<Item>, day: string): void {
    // A cleared day becomes null, and a line that counts is then incomplete.
    this.entries().enter(line, field, day ? SQLDateParser.getDate(day).getTime() : null);
  }

  protected dayOf(line: EntryLine, { name }: LineField<Item>): string {
    return SQLDateParser.formatDate(line.values[name] as number | null | undefined) ?? '';
  }

  /**
   * Gives false or the text. A mistyped number is NaN, which hasValue takes for a value, so
   * "Required" is not said of it.
   */
  protected faultOf({ values, isMarked }: EntryLine, { name, isOptional }: LineField<Item>) {
    return isMarked && !isOptional && !hasValue(values[name]) && 'Required';
  }

  protected add(): void {
    this.entries().add();
    guardFromDoubleTap();
  }

  protected save(): void {
    // items() has to come first, since it marks the incomplete line that faultOf reads. An empty
    // list is truthy, so a step in which no line counts can be passed.
    const items = this.entries().items();
    if (items) this.done.emit(items);
    else this.showFault();
  }
}
