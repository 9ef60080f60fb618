let guard: HTMLElement | undefined;

/**
 * To call when something gives way at a tap, such as a popup or a screen: for a moment all taps are taken, since the
 * second one of a double tap was not meant for what lies there now.
 */
export function guardFromDoubleTap(): void {
  guard?.remove();
  guard = document.createElement('div');
  guard.className = 'double-tap-guard over-popups';
  // A field that has the focus by now keeps it.
  guard.addEventListener('mousedown', (tap) => tap.preventDefault());
  guard.addEventListener('animationend', ({ target }) => (target as HTMLElement).remove());
  document.body.append(guard);
}
