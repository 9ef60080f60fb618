import type { AppLifecycle } from '../ports';

/** The app pauses while its tab is hidden. A page has no back button, no incoming links and no exit. */
export const pageLifecycle: AppLifecycle = {
  onResume: (listener) => onVisibility('visible', listener),
  onPause: (listener) => onVisibility('hidden', listener),
  onBackButton: () => () => undefined,
  onIncomingLink: () => () => undefined,
  exit: () => undefined,
};

function onVisibility(state: DocumentVisibilityState, listener: () => void): () => void {
  const hear = () => {
    if (document.visibilityState === state) listener();
  };
  document.addEventListener('visibilitychange', hear);
  return () => document.removeEventListener('visibilitychange', hear);
}
