import { computed, linkedSignal, signal } from '@angular/core';
import type { PosSiteItem } from '../../../../../common/cash/cash-records';
import type { OutletSource } from '../outlet-source';
import { hasValue, sumOfAmounts } from './entered-values';

export interface Choice {
  id: string;
  [field: string]: unknown;
}

/** What a line asks for. It goes to the cash sheet under its name. */
export interface LineField<Item = Record<string, unknown>> {
  name: keyof Item & string;
  label: string;
  kind: 'amount' | 'number' | 'text' | 'day' | 'choice';
  /** What there is to choose from, and the field of it that people read. */
  from?: OutletSource<readonly Choice[]>;
  text?: string;
  isOptional?: boolean;
  /** "Select" can be chosen again. */
  canBeCleared?: boolean;
}

type Values = Readonly<Record<string, unknown>>;

export interface EntryLine {
  readonly key: string;
  /** Each till may have a line of its own; in the others it is chosen. */
  readonly till?: PosSiteItem;
  readonly values: Values;
  /** Says of every field without a value that it needs one. */
  readonly isMarked: boolean;
}

interface LineOptions {
  /** Each of these has a line from the start. */
  tills?: OutletSource<readonly PosSiteItem[]>;
  /** There is one more line from the start. */
  startsWithLine?: boolean;
  /** What is missing shows as soon as something is typed, not only once the step is to be left. */
  marksWhileTyping?: boolean;
  /** What a new line holds. */
  blank?: () => Values;
}

const CHOSEN: readonly LineField['kind'][] = ['choice', 'day'];

/** The lines of one list of the cash sheet. One without a total does not count. */
export class EntryLines<Item extends { total: number }> {
  private readonly ofTills = linkedSignal<readonly PosSiteItem[], readonly EntryLine[]>({
    source: () => this.options.tills?.record() ?? [],
    computation: (tills, before) =>
      tills.map(
        (till) =>
          before?.value.find(({ key }) => key === till.id) ?? {
            key: till.id,
            till,
            values: { terminal: till },
            isMarked: false,
          },
      ),
  });
  private readonly added = signal<readonly EntryLine[]>([]);

  readonly lines = computed(() => [...this.ofTills(), ...this.added()]);
  readonly total = computed(() =>
    sumOfAmounts(this.lines().map(({ values }) => values['total'] as number | null)),
  );
  /** What has to be there before every line can be filled. */
  readonly sources: readonly OutletSource<unknown>[];

  constructor(
    readonly fields: readonly LineField<Item>[],
    private readonly options: LineOptions = {},
  ) {
    const sources = [options.tills, ...fields.map(({ from }) => from)];
    this.sources = [...new Set(sources.filter((source) => !!source))];
    if (options.startsWithLine) this.add();
  }

  /** Lines are still to come: who went on now could not come back to them. */
  isWaiting(): boolean {
    return !!this.options.tills?.isAwaited();
  }

  fieldsOf({ till }: EntryLine): readonly LineField<Item>[] {
    return till ? this.fields.filter(({ name }) => name !== 'terminal') : this.fields;
  }

  add(): void {
    const key = `added ${this.added().length}`;
    const line = { key, values: this.options.blank?.() ?? {}, isMarked: false };
    this.added.update((lines) => [...lines, line]);
  }

  enter(line: EntryLine, { name, kind }: LineField<Item>, value: unknown): void {
    const changed = { ...line, values: { ...line.values, [name]: value } };
    const isTyped = !CHOSEN.includes(kind);
    const isMarked =
      isTyped && this.options.marksWhileTyping ? this.hasTyped(changed) : line.isMarked;
    this.replace({ ...changed, isMarked });
  }

  hasEntries(): boolean {
    return this.lines().some((line) =>
      this.fieldsOf(line).some(({ name, kind }) => kind !== 'day' && hasValue(line.values[name])),
    );
  }

  /** Null when a line that counts is not complete; it is marked. */
  items(): Item[] | null {
    const items: Item[] = [];
    for (const line of this.lines()) {
      const counts = hasValue(line.values['total']);
      const isMarked = counts && !this.isComplete(line);
      this.replace({ ...line, isMarked });
      if (isMarked) return null;
      if (counts) items.push(this.itemOf(line));
    }
    return items;
  }

  private isComplete({ values }: EntryLine): boolean {
    return this.fields.every(
      ({ name, isOptional }) =>
        (isOptional || hasValue(values[name])) && !Number.isNaN(values[name]),
    );
  }

  private hasTyped({ values }: EntryLine): boolean {
    return this.fields.some(({ name, kind }) => !CHOSEN.includes(kind) && hasValue(values[name]));
  }

  /** In a till's own line a number that may be missing is 0, in an added one it is null. */
  private itemOf({ till, values }: EntryLine): Item {
    const missing = till ? 0 : null;
    return Object.fromEntries(
      this.fields.map(({ name }) => [name, values[name] ?? missing]),
    ) as unknown as Item;
  }

  private replace(line: EntryLine): void {
    const list = line.till ? this.ofTills : this.added;
    list.update((lines) => lines.map((other) => (other.key === line.key ? line : other)));
  }
}
