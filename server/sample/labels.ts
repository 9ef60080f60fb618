/*
 * Builds the sample categories, products and label templates for the outlets that print kitchen
 * labels. One list of product groups is repeated for every site, so each outlet gets records of
 * its own, with ids that run on from one site to the next. The templates are made once as the
 * module loads and are shared by all calls, whereas `printed` starts as a new empty list each
 * time.
 */
import type { LabelTemplate } from '../../src/common/printing/label-template';
import { HARBOUR, PRAIRIE } from './corporates';

/** Something that a kitchen makes or opens, and labels. */
export interface LabelProduct {
  id: string;
  corporateId: string;
  /**
   * The way to the outlet: a product itself names only its corporate, and Harbour's two sites both
   * have a Béarnaise sauce.
   */
  categoryId: string;
  description: string;
  stockCode: string;
  /** Made in the kitchen, or taken from stock. */
  productType: 'BATCH' | 'INVENTORY';
  /**
   * The '#' in front may be missing, as in '1d5c85', so code that uses the colour has to accept
   * both forms.
   */
  printButtonColor: string;
  /** Hours, with minutes beside them. */
  shelfLife: number | null;
  /**
   * Adds to the hours: coleslaw with 48 and 30 keeps for 48 hours and 30 minutes. Either can be
   * null, and for brown butter both are, so it has no shelf life to reckon with.
   */
  shelfLifeMinutes: number | null;
  batchRequired: boolean;
  discontinued: boolean;
  stockUnitPackSize: number;
  stockUnit: { id: string; description: string };
}

export interface LabelCategory {
  id: string;
  description: string;
  /** The outlet's tree that the category hangs in. */
  treeId: string;
  companyId: string;
  corporateId: string;
  /** Goods from stock, for outlets that label those as well. */
  holdsInventory: boolean;
}

/** A label that somebody has printed. */
export interface PrintedLabel {
  id: string;
  productID: string;
  companyID: string;
  labelNr: number;
  batchNr: number;
  [field: string]: unknown;
}

/**
 * `more` is spread last in `sampleLabels`, so it wins over the defaults there, such as a pack size
 * of 1.
 */
type Row = [
  description: string,
  shelfLife: number | null,
  unit: string,
  more?: Partial<LabelProduct>,
];

const withBatch = { batchRequired: true };

const groups: { category: string; color: string; inventory?: boolean; products: Row[] }[] = [
  {
    category: 'Sauces & Stocks',
    color: '#8a4b1f',
    products: [
      ['Béarnaise sauce', null, 'Jug', { shelfLifeMinutes: 240 }],
      ['Fish stock', 72, 'Litre', { stockUnitPackSize: 5 }],
      ['Tartare sauce', 48, 'Tub'],
      ['Tomato & basil sauce', 96, 'Litre', { stockUnitPackSize: 4 }],
      ['Brown butter', null, 'Tub'],
      ['Marie Rose sauce', 48, 'Tub', { discontinued: true }],
    ],
  },
  {
    category: 'Fish Section',
    // As some services write it.
    color: '1d5c85',
    products: [
      ['Cured salmon', 120, 'Side', withBatch],
      ['Smoked mackerel pâté', 96, 'Tub', { ...withBatch, stockUnitPackSize: 2 }],
      ['Fish pie mix', 24, 'kg', { stockUnitPackSize: 3 }],
      ['Crab & chilli linguine, sauce only', 36, 'Portion', { stockUnitPackSize: 10 }],
    ],
  },
  {
    category: 'Cold Preparation',
    color: '#3c6b2f',
    products: [
      ['Chopped parsley', 24, 'Tub'],
      ['Pickled shallots', 336, 'Jar'],
      ['Coleslaw', 48, 'Tub', { shelfLifeMinutes: 30 }],
      ['Cooked beetroot', 72, 'Tub'],
    ],
  },
  {
    category: 'Opened Goods',
    color: '#5b4a7d',
    inventory: true,
    products: [
      ['Double cream, opened', 72, 'Bottle'],
      ['Capers, opened', 672, 'Jar'],
    ],
  },
];

/** The outlets that label; the Lighthouse Café has no tree, so that nothing can be searched for there. */
const sites = [
  { corporateId: HARBOUR.headOffice, companyId: HARBOUR.quayside, treeId: '8801' },
  { corporateId: HARBOUR.headOffice, companyId: HARBOUR.lighthouse, treeId: '' },
  { corporateId: PRAIRIE.headOffice, companyId: PRAIRIE.downtown, treeId: '8803' },
];

export function sampleLabels() {
  const categories: LabelCategory[] = [];
  const products: LabelProduct[] = [];
  for (const { corporateId, companyId, treeId } of sites) {
    for (const { category, color, inventory = false, products: rows } of groups) {
      // Counted over all sites: the four groups give 88100 to 88103 for the first site, and the
      // second starts at 88104.
      const categoryId = String(88_100 + categories.length);
      categories.push({
        id: categoryId,
        description: category,
        treeId,
        companyId,
        corporateId,
        holdsInventory: inventory,
      });
      for (const [description, shelfLife, unit, more] of rows) {
        // Starts at 1 and is not reset between sites: with 16 products to a site, the second
        // site's Béarnaise sauce is 880017 with stock code L017.
        const place = products.length + 1;
        products.push({
          id: String(880_000 + place),
          corporateId,
          categoryId,
          description,
          stockCode: `L${String(place).padStart(3, '0')}`,
          productType: inventory ? 'INVENTORY' : 'BATCH',
          printButtonColor: color,
          shelfLife,
          shelfLifeMinutes: null,
          batchRequired: false,
          discontinued: false,
          stockUnitPackSize: 1,
          stockUnit: { id: unit.toUpperCase(), description: unit },
          ...more,
        });
      }
    }
  }
  return { categories, products, templates, printed: [] as PrintedLabel[] };
}

/**
 * `template` reads this while `templates` is being filled, so it must stay above that list. `^LH`
 * moves the origin, which shifts all fields of a label by the two offsets.
 */
const HEAD = ['^XA', '^LS0', '^LT0', '^LH{{leftOffset}},{{topOffset}}'];
/**
 * At most two lines of 38 dots, 76 in all, which keeps a long name clear of the next field at 90.
 */
const NAME = ['^FO0,0^A0,38,34^FB430,2,0,L', '^FD{{productDescription}}^FS'];
const MADE = [
  '^FO0,180^A0,24,22^FDMade {{createDateTime}}^FS',
  '^FO0,210^A0,24,22^FDby {{ managerName }}^FS',
];

/** Three for the outlets' Zebra printers, and none of those for the small labels of the freezer. */
const templates: LabelTemplate[] = [
  template('1', 'Use by', 'Zebra', '1', false, [
    ...NAME,
    '^FO0,90^A0,30,28^FDUSE BY^FS',
    '^FO0,125^A0,44,40^FD{{expiresDateTime}}^FS',
    ...MADE,
  ]),
  template('2', 'Use by, with weekday', 'zebra', '1', false, [
    ...NAME,
    '^FO0,90^A0,30,28^FDUSE BY {{expiresDayName}}^FS',
    '^FO0,125^A0,44,40^FD{{expiresDate}}^FS',
    ...MADE,
    '^FO0,250^A0,24,22^FD{{product.stockUnit.description}} {{productCode}}^FS',
  ]),
  template('3', 'Batch', 'Zebra', '1', true, [
    ...NAME,
    '^FO0,90^A0,30,28^FDUSE BY^FS',
    '^FO0,125^A0,44,40^FD{{expiresDate}}^FS',
    ...MADE,
    '^FO0,250^A0,30,28^FDBatch #batchNr    No. #labelNr^FS',
  ]),
  template('4', 'Freezer', 'Receipt', '2', false, NAME),
];

/**
 * Puts the lines between `HEAD` and the closing `^XZ`, and sets the type id and both batch flags
 * from one value, so that they can't disagree.
 */
function template(
  id: string,
  description: string,
  printerType: string,
  stockId: string,
  isForBatches: boolean,
  lines: string[],
): LabelTemplate {
  return {
    id,
    description,
    printerType,
    labelStockId: { id: stockId },
    pageTemplateTypeId: {
      id: isForBatches ? '2' : '1',
      isBatchRequired: isForBatches,
      batchRequired: isForBatches,
    },
    template: [...HEAD, ...lines, '^XZ'].join('\n'),
  };
}
