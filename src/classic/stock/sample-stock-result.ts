/*
 * Supplies one invented stock result and, independently of it, the popup text for a chosen
 * country. The figures are strings with two decimals, so they need converting before any sum. They
 * hang together: 12 + 24 - 1 - 2 - 20 - 0.5 gives the calculated closing of 12.50, and the actual
 * 12.00 leaves a variance of -0.50. The costs are the quantities times the unit cost of 4.00, as
 * in 24 × 4 = 96. Whoever changes one figure has to carry it through to the others.
 */
import type { PopupOptions } from '../../app/core/dialogs/dialogs';

/** What a product pool's stock result looks like: an invented one, the same for every id. No screen shows it. */
export const pool = [
  {
    name: 'House Lager',
    id: '1',
    'is-discontinued': 'false',
    'unit-text': 'Keg',
    row: '1',
    depth: '1',
    'open-count-known': 'true',
    'close-count-known': 'true',
    'stock-data': {
      'opening-total': '12.00',
      'opening-text': '12.00',
      'opening-cost': '48.00',
      'delivered-total': '24.00',
      'delivered-text': '24.00',
      'delivered-cost': '96.00',
      'returns-total': '1.00',
      'returns-text': '1.00',
      'returns-cost': '4.00',
      'transfers-total': '2.00',
      'transfers-text': '2.00',
      'transfers-cost': '8.00',
      'stock-waste-total': '0.50',
      'stock-waste-text': '0.50',
      'stock-waste-cost': '2.00',
      'epos-sales-total': '20.00',
      'epos-sales-text': '20.00',
      'epos-sales-cost': '80.00',
      'epos-waste-total': '0.00',
      'epos-waste-text': '0.00',
      'act-cl-total': '12.00',
      'act-cl-text': '12.00',
      'closing-value': '48.00',
      'closing-value-average-retail': '120.00',
      'calc-cl-total': '12.50',
      'calc-cl-text': '12.50',
      'variance-total': '-0.50',
      'variance-text': '-0.50',
      'variance-cost': '-2.00',
      'variance-retail': '-5.00',
      missing: '0.50',
      'missing-cost': '2.00',
      'stock-usage-total': '21.00',
      'stock-usage-cost': '84.00',
      'stock-gap-total': '0.50',
      'stock-gap-cost': '2.00',
      'unit-cost-current': '4.00',
      'unit-cost-opening': '4.00',
      'unit-cost-closing': '4.00',
    },
  },
];

/** What people are told of their choice in the search. */
export function countrySelected({ title }: { title: string }): PopupOptions {
  // Sets the text and leaves the popup without a title.
  return { text: `You have selected ${title}` };
}
