/*
 * Answers the sales reports, each reckoned afresh from the checks of one outlet on one day. A
 * route reads the outlet and day from the call, flattens the checks into sold items, groups these
 * by category, product, posting group, server or hour, and sums each group. Sums stay in pence
 * until the row is built. Where a report takes a maximum number of rows, the cut comes last, after
 * percentages and sorting.
 */
import type {
  CategorySales,
  DayPartRow,
  Discount,
  HourlyCategorySales,
  PostingGroupCost,
  PostingGroupSales,
  ProductSales,
  TopComp,
  Upsellers,
} from '../../../src/common/sales/sales-report-records';
import { allItems, type SoldCheck, type SoldItem } from '../../sample/sales/checks';
import { dayPartAt, dayParts } from '../../sample/sales/day-parts';
import { categories, postingGroups } from '../../sample/sales/menu';
import { Refusal, type Service } from '../../service';
import { hourOf } from './sales-day';
import { firstOf, queriedDay, reportedDay, sentSlashDay } from './sent-report';
import { grouped, itemsOf, percentOf, sumsOf } from './sold-items';
import { sentDay } from '../sent-day';

/** What was sold on a day, from different sides. */
export function salesReportRoutes(service: Service): void {
  service.get('salesReporting/salesByCategory', (call): CategorySales[] => {
    const items = itemsOf(queriedDay(call).checks);
    // The shares are of everything sold, so the rows left after `maxResults` may come to less than
    // 100 per cent.
    const all = sumsOf(items);
    // Groups are keyed by the category object itself, so items fall together only when they share
    // that same object.
    const rows = [...grouped(items, ({ item }) => item.category)].map(([category, sold]) => {
      const { quantity, net, tax } = sumsOf(sold);
      return {
        categoryId: category.id,
        categoryName: category.name,
        quantitySold: quantity,
        netSales: net / 100,
        grossSales: (net + tax) / 100,
        netSalesPercent: percentOf(net, all.net),
        grossSalesPercent: percentOf(net + tax, all.net + all.tax),
      };
    });
    // Sorting has to come before the cut, or `maxResults` would keep the categories that happened
    // to sell first.
    return firstOf(call, rows.sort(byNet));
  });

  service.get('salesReporting/comps/:outletId/:startDate/:endDate', (call): Discount[] => {
    const date = sentDay(call.param('startDate'));
    // `sentDay` hands its text back unchanged, so the end date can be compared as it was sent.
    if (call.param('endDate') !== date) throw new Refusal(400, 'Only single days are kept.');
    // An empty type means all types, just as "ALL" does.
    const wanted = call.query('type') || 'ALL';
    const { checks } = reportedDay(call, call.param('outletId'), date);
    // `sums` comes from `sumsOf`, by which voided items cost nothing and wasted ones cost as much
    // as sold ones. A group with a net of 600 and a cost of 450 shows a profit of 1.5.
    return discountsOf(checks)
      .filter(({ type }) => wanted === 'ALL' || type === wanted)
      .map(({ reason, type, quantity, checkQuantity, sums }) => ({
        compName: reason,
        type,
        quantity,
        checkQuantity,
        costPrice: sums.cost / 100,
        netProfit: (sums.net - sums.cost) / 100,
      }));
  });

  service.get('salesReporting/topComps', (call): TopComp[] => {
    // Voids are no reductions in price here, so they are dropped before the ranking.
    const comps = discountsOf(queriedDay(call).checks).filter(({ type }) => type !== 'VOID');
    const rows = comps.map(({ reason, quantity, checkQuantity, amount }) => ({
      compName: reason,
      quantity,
      checkQuantity,
      discount: amount / 100,
    }));
    return firstOf(
      call,
      rows.sort((a, b) => b.discount - a.discount),
    );
  });

  service.get('salesReporting/topProductSales', (call): ProductSales[] => {
    const group = call.query('postingGroupId');
    // The filter runs before the totals are taken, so with a posting group the shares are of that
    // group and not of the whole day.
    const items = itemsOf(queriedDay(call).checks).filter(
      ({ item }) => !group || item.category.postingGroup.id === group,
    );
    const all = sumsOf(items);
    // Here the shares are sent as fractions, unlike those of `salesByCategory`: 25 of 200 is 12.5
    // per cent and is sent as 0.125.
    const rows = [...grouped(items, ({ item }) => item)].map(([item, sold]) => {
      const { quantity, net, tax } = sumsOf(sold);
      return {
        // The tills can sell what nobody has named.
        productName: item.name === 'Open Food' ? 'UNKNOWN_PRODUCT' : item.name,
        quantity,
        netSales: net / 100,
        grossSales: (net + tax) / 100,
        netPercent: percentOf(net, all.net) / 100,
        grossPercent: percentOf(net + tax, all.net + all.tax) / 100,
      };
    });
    return firstOf(call, rows.sort(byNet));
  });

  service.get('salesReporting/salesByPostingGroup', (call): PostingGroupSales[] => {
    const rows = byPostingGroup(queriedDay(call).checks).map(({ name, quantity, net, tax }) => ({
      desc: name,
      quantity,
      net: net / 100,
      gross: (net + tax) / 100,
    }));
    // The rows keep the order of `postingGroups`, so `maxResults` takes the first groups of the
    // menu and not the best selling.
    return firstOf(call, rows);
  });

  // "COGS" counts what was wasted too.
  service.get('salesReporting/cost/:outletId/:kind/postingGroup', (call): PostingGroupCost[] => {
    const kind = call.param('kind');
    if (!['COGS', 'SALES'].includes(kind)) throw new Refusal(400, 'Which costs?');
    // This route takes its day with the year first, not in the slashed form that `queriedDay`
    // reads.
    const { checks } = reportedDay(call, call.param('outletId'), sentDay(call.query('start')));
    return byPostingGroup(checks, kind === 'COGS').map(({ name, cost }) => ({
      postingGroup: { name },
      cost: cost / 100,
    }));
  });

  service.get('salesReporting/topUpsellers', (call): Upsellers => {
    const { checks } = queriedDay(call);
    const upsold = (check: SoldCheck) => check.items.filter(({ item }) => item.upsell);
    // Serves both single servers and the whole outlet. A check with two upsold items counts once
    // but brings the value of both; 3 such checks out of 12 give 25 per cent.
    const figures = (own: SoldCheck[]) => {
      const withUpsell = own.filter((check) => upsold(check).length);
      return {
        count: withUpsell.length,
        value: sumsOf(withUpsell.flatMap(upsold)).net / 100,
        percent: percentOf(withUpsell.length, own.length),
      };
    };
    // A server without a name is listed by number.
    const people = [...grouped(checks, ({ server }) => server)].map(([{ name, number }, own]) => {
      const { count, value, percent } = figures(own);
      return {
        name: name ?? number,
        transactionsWithUpsellCount: count,
        upsellValue: value,
        upsellPercent: percent,
      };
    });
    // Reckoned from all checks and not from the list of people, which `maxResults` may shorten.
    const all = figures(checks);
    return {
      personUpsells: firstOf(
        call,
        people.sort((a, b) => b.upsellValue - a.upsellValue),
      ),
      totalUpsellTransactions: all.count,
      totalUpsellValue: all.value,
      totalUpsellTransactionPercent: all.percent,
    };
  });

  service.get('salesReporting/hourlyCategorySales', (call): HourlyCategorySales => {
    const { checks } = queriedDay(call);
    // Reads `category1` to `category4`; places left blank drop out.
    const asked = [1, 2, 3, 4].map((place) => call.query(`category${place}`)).filter(Boolean);
    // Ids that match no category are passed over. The first four categories of the menu stand in
    // only when nothing was asked for, so asking for unknown ids alone shows none.
    const shown = asked.length
      ? asked.flatMap((id) => categories.find((category) => category.id === id) ?? [])
      : categories.slice(0, 4);
    // Hours come in the order of their first checks, and an hour without checks has no row.
    return {
      categories: shown.map(({ id, name }) => ({ id, description: name })),
      hours: [...grouped(checks, hourOf)].map(([hour, own]) => ({
        hour,
        hourlySales: shown.flatMap(({ id: categoryId }) => {
          const sold = itemsOf(own).filter(({ item }) => item.category.id === categoryId);
          const { quantity, net, tax } = sumsOf(sold);
          // A category that sold nothing in the hour is left out instead of being sent with zeros.
          if (!sold.length) return [];
          const [netSales, grossSales] = [net / 100, (net + tax) / 100];
          return [{ categoryId, quantitySold: quantity, netSales, grossSales }];
        }),
      })),
    };
  });

  // What was not sold in a part of the day lacks that part.
  service.get('dayPartSales/getDayPartData', (call): DayPartRow[] => {
    const date = sentSlashDay(call.query('startDate'));
    // Both dates go through the same conversion, so a malformed end date is refused for its form
    // before the two are compared.
    if (sentSlashDay(call.query('endDate')) !== date) {
      throw new Refusal(400, 'Only single days are kept.');
    }
    if (call.query('dataType') !== 'CATEGORY') throw new Refusal(400, 'Only categories are kept.');
    const { checks } = reportedDay(call, call.query('companyId'), date);
    // The day part is noted beside each item while its check is still at hand, since the later
    // groups hold items and no longer know the closing time.
    const sold = checks.flatMap((check) =>
      allItems(check.items).map((item) => ({ item, part: dayPartAt(hourOf(check)) })),
    );
    const partsOf = (own: typeof sold) =>
      dayParts.flatMap((part) => {
        // Parts are compared as objects, so `dayPartAt` has to return the very entries of
        // `dayParts`. Items from an hour without a day part appear in no part.
        const items = own.filter((its) => its.part === part).map(({ item }) => item);
        if (!items.length) return [];
        const { quantity, net, tax } = sumsOf(items);
        return {
          description: part.description,
          hours: part.hours,
          count: quantity,
          tax: tax / 100,
          gross: (net + tax) / 100,
          net: net / 100,
        };
      });

    const categoryId = call.query('maxCategoryId');
    // With a category the rows are its products; without one they are the categories themselves,
    // which alone carry a `categoryId`.
    if (categoryId) {
      const own = sold.filter(({ item }) => item.item.category.id === categoryId);
      return [...grouped(own, ({ item }) => item.item)].map(([item, entries]) => ({
        description: item.name,
        parts: partsOf(entries),
      }));
    }
    return [...grouped(sold, ({ item }) => item.item.category)].map(([category, entries]) => ({
      description: category.name,
      categoryId: category.id,
      parts: partsOf(entries),
    }));
  });
}

/**
 * Sorts the largest net sales first.
 */
function byNet(a: { netSales: number }, b: { netSales: number }): number {
  return b.netSales - a.netSales;
}

/**
 * Matches items to groups by name and leaves out groups without any. Waste is dropped unless asked
 * for; voided items stay in either way, but `sumsOf` gives them neither quantity nor cost.
 */
export function byPostingGroup(checks: readonly SoldCheck[], withWaste = false) {
  const items = itemsOf(checks).filter(
    ({ adjustment }) => withWaste || adjustment?.type !== 'WASTE',
  );
  return postingGroups.flatMap(({ name }) => {
    const sold = items.filter(({ item }) => item.category.postingGroup.name === name);
    return sold.length ? [{ name, ...sumsOf(sold) }] : [];
  });
}

/** What was taken off the prices, by reason. */
export function discountsOf(checks: readonly SoldCheck[]) {
  // Each entry keeps its check, so that the checks behind a reason can be counted below.
  const taken = checks.flatMap((check) =>
    allItems(check.items).flatMap((item) =>
      item.adjustment ? [{ check, item, ...item.adjustment }] : [],
    ),
  );
  // The key joins type and reason, so one reason used for both a void and a promotion makes two
  // rows. `quantity` counts the items themselves, because `sumsOf` would give 0 for voids and
  // waste. Three reduced items on one check make a `checkQuantity` of 1. `own[0]` exists, as
  // `grouped` starts a group only with an entry.
  return [...grouped(taken, ({ type, reason }) => `${type} ${reason}`).values()].map((own) => ({
    reason: own[0].reason,
    type: own[0].type,
    quantity: own.reduce((sum, { item }) => sum + item.quantity, 0),
    checkQuantity: new Set(own.map(({ check }) => check)).size,
    amount: own.reduce((sum, { amount }) => sum + amount, 0),
    sums: sumsOf(own.map(({ item }): SoldItem => item)),
  }));
}
