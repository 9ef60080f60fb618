const DATES = new Set(['date', 'datetime-local']);

/**
 * On a keyboard the year 2026 passes through 2, 20 and 202, each of which the browser takes for a day, and so it does
 * with 20266. Of all fields for dates none hands on such a day, and one that is left with it is empty.
 */
export function holdBackHalfTypedDays(): void {
  const capture = { capture: true };
  document.addEventListener('input', holdBack, capture);
  document.addEventListener('change', holdBack, capture);
  document.addEventListener('blur', emptyHalfTyped, capture);
  document.addEventListener(
    'keydown',
    (key) => key.key === 'Enter' && emptyHalfTyped(key),
    capture,
  );
}

function holdBack(event: Event): void {
  if (halfTyped(event)) event.stopPropagation();
}

function emptyHalfTyped(event: Event): void {
  const field = halfTyped(event);
  if (!field) return;
  field.value = '';
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }));
}

function halfTyped({ target }: Event): HTMLInputElement | null {
  if (!(target instanceof HTMLInputElement && DATES.has(target.type) && target.value)) return null;
  return /^(19|[2-9]\d)\d\d-/.test(target.value) ? null : target;
}
