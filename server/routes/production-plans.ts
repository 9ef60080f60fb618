/*
 * Reads, fills, saves and tidies production plans, which are stored among the other transactions.
 * A plan holds lines for what is made and lines for the ingredients used, told apart by
 * quantityOut. Since any transaction can be named by its id, mustBePlan checks the type before a
 * plan is read or changed. Suggested lines are only worked out and returned; they enter a plan
 * when the client sends it to savePlan.
 */
import type { ProductionPlan } from '../../src/common/transactions/production-plan-records';
import { TRANSACTION_TYPE } from '../../src/common/transactions/transaction-records';
import type { StoredTransaction } from '../sample/purchasing/orders';
import { ingredientLine, madeBy, productionLine } from '../sample/production-plans';
import { Refusal, type Call, type Service } from '../service';
import { kitchenOf } from './products';
import {
  accepted,
  amount,
  refused,
  sentTransaction,
  transactionToChange,
} from './purchasing/transaction-saving';
import { storedTransaction } from './purchasing/transactions';
import { recipesOf } from './recipes';

/** What the kitchens plan to make. Plans are listed and deleted like other transactions. */
export function productionPlanRoutes(service: Service): void {
  service.get('productionPlanning/plan/:id', (call) => {
    const plan = mustBePlan(storedTransaction(call, call.param('id')));
    if (call.query('withIngredients') === 'true') return plan;
    const { transactionLines: lines } = plan;
    // Lines with a quantityOut are ingredients and are left out. The answer is a copy, so the
    // stored plan keeps them.
    return { ...plan, transactionLines: lines.filter(({ quantityOut }) => !quantityOut) };
  });

  service.get('productionPlanning/product/:productId/components', (call) => {
    const recipes = recipesOf(call, call.param('productId'));
    // A product without a current recipe gives an empty list, not a refusal.
    return recipes.find(({ status }) => status === 'Current')?.components ?? [];
  });

  service.post('productionPlanning/suggestedLines', (call) => {
    const outlet = call.outlet(call.id('companyId'));
    const { products } = call.body;
    if (!Array.isArray(products) || !products.length) {
      throw new Refusal(400, 'There are no products.');
    }
    return products.map((wanted) => {
      // A missing quantity asks for a product to be made, a given one for an ingredient. Since
      // only undefined is tested, a quantity of 0 still means an ingredient.
      const line =
        wanted.quantity === undefined
          ? madeBy(kitchenOf(call), outlet.id)
              .filter(({ id }) => id === wanted.productId)
              .map((product) => productionLine(kitchenOf(call), outlet.id, product))[0]
          : ingredientLine(kitchenOf(call), outlet.id, wanted);
      // One unknown product refuses the whole request, so the client never gets fewer lines than
      // it asked for.
      if (!line) throw new Refusal(404, 'There is no such product.');
      return line;
    });
  });

  service.post('productionPlanning/plan/:id/cleanup', (call) => {
    const plan = mustBePlan(transactionToChange(call, call.param('id')));
    // In an open plan a line without quantities may still be made, so only a completed one is
    // cleaned. There a line with 0 in and 0 out goes, and one with 3 out stays.
    if (!plan.transactionHeader.delivered) throw new Refusal(409, 'This plan is still open.');
    // Of what was never made nothing stays.
    plan.transactionLines = plan.transactionLines.filter(
      ({ quantityIn, quantityOut }) => quantityIn || quantityOut,
    );
  });
}

/** Stores a plan as it is sent, with the lines that it still has. */
export function savePlan(call: Call) {
  const sent: ProductionPlan = sentTransaction(call);
  const stored = mustBePlan(transactionToChange(call, sent.transactionHeader.id ?? ''));
  const { id } = stored.transactionHeader;
  const { delivered, netTotal } = sent.transactionHeader;
  // Only reopening is refused. A completed plan can be saved again as long as it is sent as
  // delivered.
  if (stored.transactionHeader.delivered && !delivered) return refused('This plan is completed.');
  // The ids are gathered before the lines are replaced, since they tell old lines from new ones.
  // If the plan has lines a and b, and a and x are sent, then a keeps its id, x gets a new one and
  // b is gone.
  const known = new Set(stored.transactionLines.map((line) => line.id));
  stored.transactionLines = sent.transactionLines.map((line) => ({
    ...line,
    id: known.has(line.id) ? line.id : call.world.newId(),
    transactionId: id,
    quantityIn: amount(line, 'quantityIn'),
    quantityOut: amount(line, 'quantityOut'),
  }));
  // Only these two fields are taken from the sent header; the others stay as stored.
  Object.assign(stored.transactionHeader, { delivered, netTotal });
  return accepted(stored);
}

/** What the outlet makes by recipes, with the text in its name. */
export function kitchenProducts(call: Call, outletId: string, text: string) {
  // An empty text lists all that the outlet makes.
  const wanted = text.trim().toLowerCase();
  return madeBy(kitchenOf(call), outletId)
    .filter(({ description }) => description.toLowerCase().includes(wanted))
    .map(({ id, description, stockCode, stockUnit }) => ({
      id,
      description,
      stockCode,
      unitId: stockUnit.id,
      unitDescription: stockUnit.description,
    }));
}

function mustBePlan(transaction: StoredTransaction): StoredTransaction {
  if (transaction.transactionHeader.typeId !== TRANSACTION_TYPE.productionPlan) {
    throw new Refusal(404, 'This is no production plan.');
  }
  return transaction;
}
