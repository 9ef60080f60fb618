import { computed, inject, Injectable, signal } from '@angular/core';
import { amountFault, amountIn } from '../../../../core/format/amounts';
import type { LineChanges } from '../../change-journal';
import { DocumentDraft } from './document-draft';
import { netAmount, totalsOf } from './document-figures';
import { DocumentInHand } from './document-in-hand';
import { type DocumentLine, isTaxLine } from './document-records';

/** How many products show until somebody wants to see all. */
const FIRST_PRODUCTS = 5;
const NO_NUMBER = 'Please enter a number';
const NOT_REMOVED = 'Not deleted from this device, please try again';
const NOT_SAVED = 'Not saved on this device, please enter it again';

/** A line in the list. It stays where it is while its values change. */
export class DocumentRow {
  readonly id: string;
  readonly isTax: boolean;
  readonly line;
  readonly error = signal('');
  /** What stands in the field of the list while somebody types, "1." too, and while it is no number. */
  readonly typed = signal<string | null>(null);
  /** The field for its quantity holds something else than the draft does. */
  readonly isMistyped = signal(false);

  constructor(line: DocumentLine) {
    this.id = line.localId;
    this.isTax = isTaxLine(line);
    this.line = signal(line);
  }
}

/** The products and taxes of the document. What is changed of them goes into the draft at once. */
@Injectable()
export class DocumentLines {
  private readonly draft = inject(DocumentDraft);
  private readonly inHand = inject(DocumentInHand);

  /** All of them; a new line comes first. */
  readonly rows = signal<readonly DocumentRow[]>([]);
  /** Taken out on the device, while the service still has them. */
  readonly removedLines = signal<readonly DocumentLine[]>([]);

  readonly products = computed(() => this.rows().filter(({ isTax }) => !isTax));
  readonly taxes = computed(() => this.rows().filter(({ isTax }) => isTax));
  readonly showsAll = signal(false);
  readonly shownProducts = computed(() =>
    this.showsAll() ? this.products() : this.products().slice(0, FIRST_PRODUCTS),
  );
  readonly hasMore = computed(() => this.products().length > FIRST_PRODUCTS);
  readonly mistyped = computed(() => this.rows().find(({ isMistyped }) => isMistyped()));
  /** A product was changed, or the tax taken out: it may no longer fit. */
  readonly hasProductLineChanges = signal(false);

  show(lines: readonly DocumentLine[], removedLines: readonly DocumentLine[]): void {
    this.rows.set(lines.map((line) => new DocumentRow(line)));
    this.removedLines.set(removedLines);
    this.showsAll.set(false);
    this.hasProductLineChanges.set(false);
  }

  /** The line as it is now, of the products and the taxes alike. */
  lines(): DocumentLine[] {
    return this.rows().map(({ line }) => line());
  }

  /** Takes a new line. Rejects when it cannot be stored, and the document stays as it was. */
  async add(line: DocumentLine): Promise<DocumentRow> {
    await this.draft.addLine(line);
    const row = new DocumentRow(line);
    this.rows.update((rows) => [row, ...rows]);
    this.reckon(row, { hasNewLines: true, hasDirtyLines: true });
    return row;
  }

  /** Shows a change of a line and stores it. The line says so when the device could not take it. */
  async change(row: DocumentRow, changes: LineChanges): Promise<void> {
    const stored = this.store(row, { ...changes, dirtyLine: true });
    this.reckon(row, { hasDirtyLines: true });
    await stored;
  }

  /** Takes a quantity typed into the list, nothing being 0. */
  async updateProductOrdered(row: DocumentRow, text: string): Promise<void> {
    const quantity = amountIn(text);
    const type = this.inHand.type!;
    row.error.set(amountFault(text, NO_NUMBER));
    row.isMistyped.set(quantity === null);
    if (quantity === null || quantity === row.line()[type.quantity]) return;
    const line = { ...row.line(), [type.quantity]: quantity };
    await this.change(row, { [type.quantity]: quantity, netAmount: netAmount(line, type) });
  }

  /** The line stays when the device could not take it out. */
  async remove(row: DocumentRow): Promise<void> {
    const line = row.line();
    try {
      await this.draft.removeLine(line);
    } catch (error) {
      console.error(error);
      row.error.set(NOT_REMOVED);
      return;
    }
    if (!this.rows().includes(row)) return; // it was tapped twice
    this.rows.update((rows) => rows.filter((other) => other !== row));
    if (!line.newLine) this.removedLines.update((lines) => [...lines, line]);
    this.reckon(row, { hasDeletedLines: true });
  }

  private async store(row: DocumentRow, changes: LineChanges): Promise<void> {
    const { id, line, error, isMistyped } = row;
    line.update((shown) => ({ ...shown, ...changes }));
    error.set('');
    isMistyped.set(false);
    await this.draft.storeLine(id, changes).catch((failure: unknown) => {
      console.error(failure);
      error.set(NOT_SAVED);
    });
  }

  /** Brings the total up to date. Products don't change the tax, and one taken out may be missed: people check it. */
  private reckon({ isTax }: DocumentRow, marks: Partial<Record<Mark, true>>): void {
    const { netTotal, taxTotal } = totalsOf(this.lines());
    if (!isTax || marks.hasDeletedLines) this.hasProductLineChanges.set(true);
    void this.inHand.change({ ...marks, ...(isTax ? { taxTotal } : { netTotal }) });
  }
}

type Mark = 'hasNewLines' | 'hasDirtyLines' | 'hasDeletedLines';
