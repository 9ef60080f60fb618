let guard: HTMLElement | undefined;

/**
 * To call when something comes or gives way at a tap: for a moment all taps are taken, since the second one of a double
 * tap was not meant for what lies there now. Screens, dialogs, popups and lists of choices have it done for them.
 */
export function guardFromDoubleTap(): void {
  guard?.remove();
  guard = document.createElement('div');
  guard.className = 'double-tap-guard over-popups';
  // A field that opens ready to be typed into stays so.
  guard.addEventListener('mousedown', (tap) => tap.preventDefault());
  guard.addEventListener('animationend', ({ target }) => (target as HTMLElement).remove());
  document.body.append(guard);
}

/** Enter, pressed twice or held, would press the button that has the focus now. */
function pressOnce(key: KeyboardEvent): void {
  const isAgain = key.repeat || guard?.isConnected;
  if (isAgain && key.key === 'Enter' && key.composedPath()[0] instanceof HTMLButtonElement) {
    key.preventDefault();
  }
}

document.addEventListener('keydown', pressOnce, { capture: true });
