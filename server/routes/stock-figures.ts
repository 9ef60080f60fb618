/*
 * Derives live stock levels and profit figures for the outlets of a corporate from their stock
 * counts, and searches its products. Both calculations go through countsOf and rely on it giving
 * the newest count first. Deliveries, usage and sales are worked out by formula from the counted
 * amounts and the days between, and nothing is stored.
 */
import dayjs from 'dayjs';
import type { CountResult, LiveStock } from '../../src/common/inventory/count-records';
import { countedUnits, countedValue } from '../count-lines';
import type { OutletRecord } from '../sample/corporates';
import type { ProductRecord } from '../sample/stock';
import { Refusal, type Call, type Service } from '../service';
import { countsOf, dayOf } from './counts';
import { productsOf } from './products';

export function stockFigureRoutes(service: Service): void {
  service.get('InventoryWebService/inventory/list/corporate/search', (call) => {
    const corporate = call.corporate(call.query('corporateId'));
    const products = productsOf(call, corporate.id, call.query('searchTerm'));
    return {
      products: products.map(({ id, description, code, unitDescription }) => ({
        id,
        description,
        stockCode: code,
        unitDescription,
      })),
    };
  });

  service.get('InventoryWebService/inventory/live/product', (call) => {
    const product = call.world.stock.products.get(call.query('productId'));
    if (!product) throw new Refusal(404, 'There is no such product.');
    // The request names only a product, so the corporate to be checked is taken from the product's
    // record.
    call.corporate(product.corporateId);
    return {
      items: call.world
        .outletsOf(product.corporateId)
        .map((outlet) => liveStock(call, outlet, product)),
    };
  });

  service.get('InventoryWebService/inventory/results/mostrecent/corporate', (call) => {
    const corporate = call.corporate(call.query('corporateId'));
    return call.world.outletsOf(corporate.id).flatMap((outlet) => latestResult(call, outlet));
  });
}

/** Deliveries and sales are not kept here: a case comes every third day, and a unit goes a day. */
function liveStock({ world }: Call, outlet: OutletRecord, product: ProductRecord): LiveStock {
  // The first count that has the product ends the search, so a newer count without it is passed
  // over and not read as a stock of zero.
  for (const { header, lines } of countsOf(world, outlet.id)) {
    const found = lines.filter((line) => line.productId === product.id);
    if (!found.length) continue;
    // A product can stand on several lines of one count, so their units are added up.
    const counted = found.reduce((sum, line) => sum + countedUnits(line), 0);
    const days = dayjs().diff(dayOf(header), 'day');
    const delivered = Math.floor(days / 3) * product.caseSize;
    // Sales stop at what was there, which keeps the live level from falling below zero. With 10
    // counted, cases of 6 and 7 days gone, 12 were delivered and 7 sold, which leaves 15.
    const sold = Math.min(days, counted + delivered);
    return {
      companyName: outlet.companyName,
      lastCountDate: dayOf(header).format('D MMM YYYY'),
      lastCountInventoryLevel: rounded(counted),
      qtyInSinceLastCount: delivered,
      qtyOutSinceLastCount: rounded(sold),
      liveLevel: rounded(counted + delivered - sold),
    };
  }
  // Reached when no count of the outlet has the product.
  return {
    companyName: outlet.companyName,
    lastCountDate: null,
    lastCountInventoryLevel: 0,
    qtyInSinceLastCount: 0,
    qtyOutSinceLastCount: 0,
    liveLevel: 0,
  };
}

/** What lies between the outlet's latest two counts of everything; nothing without them. */
function latestResult({ world }: Call, outlet: OutletRecord): CountResult[] {
  // A count type without categories covers everything. Counts of single categories are left out,
  // as their values can't be compared with those of full counts.
  const full = world.countTypes.filter((type) => !type.categories).map((type) => type.countTypeId);
  const [closing, opening] = countsOf(world, outlet.id).filter(({ header }) =>
    full.includes(header.typeId),
  );
  if (!opening) return [];
  const closeValue = countedValue(closing.lines);
  const openValue = countedValue(opening.lines);
  const days = dayOf(closing.header).diff(dayOf(opening.header), 'day');
  // A fall in stock value counts as used, a rise as nothing, and 5% of the closing value is added
  // for each day. From 1000 down to 800 in 7 days gives 200 + 280 = 480.
  const used = Math.max(openValue - closeValue, 0) + closeValue * 0.05 * days;
  // The last digit of the outlet id sets the share of sales that stock costs, from 27% to 36%. For
  // an id ending in 3 it is 30%, so 480 used means sales of 1600 and a gross profit of 70.0%.
  const netSales = used / (0.27 + Number(outlet.id.slice(-1)) / 100);

  const { locale } = world.corporateOf(outlet);
  // Intl takes language tags with a hyphen and throws on an underscore, so a locale such as en_AU
  // becomes en-AU.
  const money = new Intl.NumberFormat(locale.replace('_', '-'), {
    style: 'currency',
    currency: world.currencyOf(outlet).code,
  });
  // Purchases are what makes the sums agree: opening value plus purchases minus closing value
  // equals what was used. In the example above that is 480 + 800 - 1000 = 280.
  return [
    {
      'stock-take-summary-id': closing.header.id,
      companyName: outlet.companyName,
      periodStartDate: dayOf(opening.header).format('D MMM YYYY'),
      periodEndDate: dayOf(closing.header).format('D MMM YYYY'),
      grossProfitPercent: (100 * (1 - used / netSales)).toFixed(1),
      grossProfit: money.format(netSales - used),
      netSales: money.format(netSales),
      purchases: money.format(used + closeValue - openValue),
      closeValue: money.format(closeValue),
    },
  ];
}

/**
 * Sums of fractions leave a tail in floating point: 0.1 + 0.2 comes back as 0.3. Number also drops
 * the zeros that toFixed adds.
 */
function rounded(quantity: number): number {
  return Number(quantity.toFixed(3));
}
