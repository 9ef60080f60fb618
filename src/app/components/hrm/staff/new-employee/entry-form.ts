import { signal } from '@angular/core';
import { idAsReceived, withTextIds } from '../../../../../common/record-json';
import { moneyFault, withPoint } from '../../../../core/format/amounts';
import { isEmailAddress } from '../../../../core/format/email-address';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import type { FaultText } from '../../../../core/widgets/fields/fault';
import type { EntryField, ListedOption, RequiredSetting } from './entry-field';

/** Text as typed, a day as "yyyy-MM-dd" and null once cleared, what a chosen option sends, or a tick. */
type Entries = Readonly<Record<string, string | boolean | null | undefined>>;

/** What has been entered into some fields, and what is wrong with it. */
export class EntryForm {
  /** Without the fields that nobody has touched. */
  readonly entries = signal<Entries>({});
  /** Fields that were edited, or have stopped somebody: only they say what is wrong. */
  private readonly judged = signal<ReadonlySet<string>>(new Set());
  /** The address did not pass when it was last looked at. */
  private readonly isEmailWrong = signal(false);

  constructor(
    readonly fields: readonly EntryField[],
    private readonly isOn: (setting: RequiredSetting) => boolean,
  ) {}

  /** As it was typed or chosen. */
  textOf(key: string): string {
    return String(this.entries()[key] ?? '');
  }

  enter(key: string, entry: string | boolean | null): void {
    this.change({ [key]: entry });
  }

  choose({ key }: EntryField, option: ListedOption, sent: keyof ListedOption): void {
    // It goes back in the form in which it came.
    this.change(withTextIds({ [key]: idAsReceived(option, sent) as string }));
  }

  /** To be called when the field of the address is left. */
  validateEmail(): void {
    const key = this.fields.find(({ kind }) => kind === 'email')?.key;
    const text = key && this.textOf(key).trim();
    this.isEmailWrong.set(!!text && !isEmailAddress(text));
  }

  /** The field says that it is required before anything is typed. */
  isMarked({ kind, options, requiredBy, marked }: EntryField): boolean {
    if (marked) return this.holds(marked === true ? requiredBy : marked);
    const isLine = !options && (!kind || kind === 'email');
    return isLine && requiredBy !== 'always' && this.holds(requiredBy);
  }

  faultOf(field: EntryField): FaultText {
    // Whether an address is wanted shows from the start.
    const isJudged = field.kind === 'email' || this.judged().has(field.key);
    return isJudged && this.wrongWith(field);
  }

  /** Whether everything is right. What is not shows from now on. */
  validate(): boolean {
    this.validateEmail();
    const wrong = this.fields.filter((field) => this.wrongWith(field));
    this.judge(wrong.map(({ key }) => key));
    return !wrong.length;
  }

  /** What the service gets of it. */
  record(): Record<string, unknown> {
    const record: Record<string, unknown> = { ...this.entries() };
    for (const { key, kind, options, keypad } of this.fields) {
      const entry = record[key];
      if (typeof entry !== 'string' || options) continue;
      if (kind === 'date') record[key] = SQLDateParser.getDate(entry).getTime();
      else record[key] = keypad === 'decimal' ? withPoint(entry) : entry.trim();
    }
    return record;
  }

  private change(entries: Entries): void {
    this.entries.update((before) => ({ ...before, ...entries }));
    this.judge(Object.keys(entries));
  }

  private judge(keys: readonly string[]): void {
    this.judged.update((before) => new Set([...before, ...keys]));
  }

  private wrongWith(field: EntryField): FaultText {
    const text = this.textOf(field.key).trim();
    if (!text) return this.isRequired(field) && 'Required';
    if (field.kind === 'email') return this.isEmailWrong() && 'Not valid!';
    // Other texts are for the service to judge, but it cannot ask which number "1,250" is.
    if (field.keypad === 'decimal') return moneyFault(text, '');
    return !!field.latest && text > field.latest && 'This day is still to come';
  }

  private isRequired({ requiredBy, requiredWith }: EntryField): boolean {
    return this.holds(requiredBy) || (!!requiredWith && !!this.textOf(requiredWith).trim());
  }

  private holds(setting: RequiredSetting | 'always' | undefined): boolean {
    return setting === 'always' || (!!setting && this.isOn(setting));
  }
}
