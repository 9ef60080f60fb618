import type { Dialogs } from './dialogs';

/** Whoever waits longer thinks that the tap was missed. */
const MILLISECONDS = 300;

/** Covers the screen like `showLoading`, but not for work that ends at once: nothing flashes then. */
export function showLoadingLater(dialogs: Dialogs): () => void {
  let uncover = () => {};
  const timer = setTimeout(() => (uncover = dialogs.showLoading()), MILLISECONDS);
  return () => {
    clearTimeout(timer);
    uncover();
  };
}
