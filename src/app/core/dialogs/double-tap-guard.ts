let guard: HTMLElement | undefined;

/**
 * To call when something comes or gives way at a tap: for a moment all taps are taken, since the second one of a double
 * tap was not meant for what lies there now. Screens, dialogs, popups and lists of choices have it done for them.
 */
export function guardFromDoubleTap(): void {
  if (guard) end(guard);
  guard = document.createElement('div');
  guard.className = 'double-tap-guard over-popups';
  // A field that opens ready to be typed into stays so.
  guard.addEventListener('mousedown', (tap) => tap.preventDefault());
  guard.addEventListener('animationend', ({ target }) => end(target as HTMLElement));
  document.addEventListener('keydown', pressNoButton, { capture: true });
  document.body.append(guard);
}

function end(its: HTMLElement): void {
  its.remove();
  document.removeEventListener('keydown', pressNoButton, { capture: true });
}

/** Enter, pressed twice, would press the button that has the focus now. */
function pressNoButton(key: KeyboardEvent): void {
  if (key.key === 'Enter' && key.composedPath()[0] instanceof HTMLButtonElement) {
    key.preventDefault();
  }
}
