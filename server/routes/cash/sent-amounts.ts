import { Refusal } from '../../service';

/** A number that was sent as one. */
export function sentAmount(value: unknown, name: string): number {
  if (typeof value !== 'number' || !Number.isFinite(value)) {
    throw new Refusal(400, `"${name}" is no amount.`);
  }
  return value;
}

/** The same for what cannot be below 0; null is nothing. */
export function sentCash(value: unknown, name: string): number {
  const amount = value === null ? 0 : sentAmount(value, name);
  if (amount < 0) throw new Refusal(400, `"${name}" is below 0.`);
  return amount;
}
