import type { Dialogs } from './dialogs';

const MILLISECONDS = 10_000;

/** Covers the screen until the answer comes, but not while a weak connection hangs: what is on the device stays within reach. */
export async function underBriefOverlay<T>(dialogs: Dialogs, answer: Promise<T>): Promise<T> {
  const hideLoading = dialogs.showLoading();
  const timer = setTimeout(hideLoading, MILLISECONDS);
  try {
    return await answer;
  } finally {
    clearTimeout(timer);
    hideLoading();
  }
}
