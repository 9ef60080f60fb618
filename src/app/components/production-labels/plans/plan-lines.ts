import type {
  PlanLine,
  ProductionPlan,
} from '../../../../common/transactions/production-plan-records';
import { exact } from '../../../core/format/amounts';

export function isProduction({ quantityOut }: PlanLine): boolean {
  return quantityOut === 0;
}

export function isIngredient({ quantityOut }: PlanLine): boolean {
  return (quantityOut ?? 0) > 0;
}

/** The lines with a new planned quantity of a product, and with what that takes in place of what it took before. */
export function withPlannedQuantity(
  lines: readonly PlanLine[],
  product: PlanLine,
  quantityIn: number,
  suggested: readonly PlanLine[],
): PlanLine[] {
  const { productId } = product;
  const ingredients = suggested.map((line) => ({
    ...line,
    quantityOut: exact(quantityIn * (line.quantity ?? 0)),
    relatedProductId: productId,
  }));
  return [
    ...lines
      .filter(({ relatedProductId }) => relatedProductId !== productId)
      .map((line) => (line === product ? { ...line, quantityIn } : line)),
    // One of which nothing is taken would count as a product to make.
    ...ingredients.filter(isIngredient),
  ];
}

/** One entry for each ingredient and unit, as copies: what is shown changes nothing in the plan. */
export function summedIngredients(lines: readonly PlanLine[]): PlanLine[] {
  const sums = new Map<string, PlanLine>();
  for (const line of lines.filter(isIngredient)) {
    const { productId, transactionUnitId, transactionUnitDescription } = line;
    const key = JSON.stringify([productId, transactionUnitId, transactionUnitDescription]);
    const quantityOut = exact((sums.get(key)?.quantityOut ?? 0) + line.quantityOut!);
    sums.set(key, { ...(sums.get(key) ?? line), quantityOut });
  }
  return [...sums.values()];
}

/** The plan as it is saved by that person, with its amounts. */
export function planToSave(plan: ProductionPlan, userId: string | null): ProductionPlan {
  const transactionLines = plan.transactionLines.map((line) => ({
    ...line,
    netAmount: exact((line.unitCostPrice ?? 0) * (line.quantityIn ?? 0)),
    dirtyLine: true,
    ...(line.haccpTemperatureCheck && {
      haccpTemperatureCheck: { ...line.haccpTemperatureCheck, compliant: undefined },
    }),
  }));
  const netTotal = exact(transactionLines.reduce((sum, { netAmount }) => sum + netAmount, 0));
  return {
    ...plan,
    transactionHeader: { ...plan.transactionHeader, netTotal, userId, hasDirtyLines: true },
    transactionLines,
  };
}
