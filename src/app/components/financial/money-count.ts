import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { amountFault } from '../../core/format/amounts';
import { type CountedDenomination, type MoneyCount, worthOf } from './counted-money';

/**
 * Notes and coins are counted, a line each; `counted-money.ts` tells what they come to.
 *
 *     <money-count bags="Roll" pieces="Loose" [symbol]="symbol" [denominations]="money" [(count)]="count" />
 */
@Component({
  selector: 'money-count',
  template: `
    <table [class.with-totals]="symbol() !== undefined">
      <thead>
        <tr>
          <th scope="col">Denomination</th>
          @if (bags()) {
            <th scope="col">{{ bags() }}</th>
          }
          <th scope="col">{{ pieces() }}</th>
          @if (symbol() !== undefined) {
            <th scope="col" class="total">Total</th>
          }
        </tr>
      </thead>
      <tbody>
        @for (row of denominations(); track row.id) {
          <tr>
            <th scope="row">{{ row.display }}</th>
            @if (bags()) {
              <td>
                @if (row.bagValue) {
                  @let fault = faultOf(count()[row.id]?.bagCount);
                  <input
                    #bag
                    type="text"
                    inputmode="decimal"
                    autocomplete="off"
                    [attr.aria-label]="row.display + ' ' + bags()"
                    [attr.aria-invalid]="!!fault || null"
                    [value]="count()[row.id]?.bagCount ?? ''"
                    (focus)="selectAll(bag)"
                    (input)="type(row, 'bagCount', bag.value)"
                  />
                  @if (fault) {
                    <p role="alert">{{ fault }}</p>
                  }
                }
              </td>
            }
            <td>
              @let fault = faultOf(count()[row.id]?.looseCount);
              <input
                #piece
                type="text"
                inputmode="decimal"
                autocomplete="off"
                [attr.aria-label]="row.display + ' ' + pieces()"
                [attr.aria-invalid]="!!fault || null"
                [value]="count()[row.id]?.looseCount ?? ''"
                (focus)="selectAll(piece)"
                (input)="type(row, 'looseCount', piece.value)"
              />
              @if (fault) {
                <p role="alert">{{ fault }}</p>
              }
            </td>
            @if (symbol() !== undefined) {
              <td class="total">
                @if (worthOf(row, count()); as worth) {
                  {{ symbol() }}{{ worth }}
                }
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './money-count.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MoneyCountTable {
  readonly denominations = input.required<readonly CountedDenomination[]>();
  readonly count = model.required<MoneyCount>();
  /** Heads the column of whole rolls; there is none without it. */
  readonly bags = input<string>();
  readonly pieces = input.required<string>();
  /** Stands before what a line comes to; without it lines show no total. */
  readonly symbol = input<string>();

  protected readonly worthOf = worthOf;

  /** The first key replaces all. The field's own `select()` would fight for the focus with a list that is closing. */
  protected selectAll(field: HTMLInputElement): void {
    field.setSelectionRange(0, field.value.length);
  }

  protected faultOf(text: string | null | undefined): string {
    return amountFault(text ?? '');
  }

  protected type(
    { id }: CountedDenomination,
    field: 'bagCount' | 'looseCount',
    text: string,
  ): void {
    this.count.update((count) => ({ ...count, [id]: { ...count[id], [field]: text } }));
  }
}
