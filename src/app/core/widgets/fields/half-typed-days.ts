/**
 * On a keyboard the year 2026 passes through 2, 20 and 202, each of which the browser takes for a day. Of all fields for
 * dates none hands on such a day, and one that is left with it is empty.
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
  const isOne = target instanceof HTMLInputElement && target.type === 'date' && !!target.value;
  return isOne && target.value < '1900' ? target : null;
}
