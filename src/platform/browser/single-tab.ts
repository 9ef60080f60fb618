const LOCK = 'quorvane-database';
/** Milliseconds in which the page before a reload has let go of the lock, also on a busy device. */
const PATIENCE = 3000;

declare global {
  /** What the page itself asked for before any script had arrived. */
  var earlyClaim: Promise<boolean> | undefined;
}

let claim: Promise<boolean> | undefined;

/**
 * Whether this page may hold the database, which only one tab can. Once granted, the page keeps it until it
 * closes; after a refusal ask again, for the other tab may be closed by then.
 */
export function claimDatabase(): Promise<boolean> {
  claim ??= requestLock().then((granted) => {
    if (!granted) claim = undefined;
    return granted;
  });
  return claim;
}

async function requestLock(): Promise<boolean> {
  if (await globalThis.earlyClaim) return true;
  // A page without a secure context has no locks, and no files that another tab could hold.
  if (!navigator.locks) return true;
  return new Promise((resolve, reject) => {
    const untilPageCloses = new Promise<void>(() => undefined);
    navigator.locks
      .request(LOCK, { signal: AbortSignal.timeout(PATIENCE) }, () => {
        resolve(true);
        return untilPageCloses;
      })
      .catch((error: unknown) => {
        if (error instanceof DOMException && error.name === 'TimeoutError') resolve(false);
        else reject(error);
      });
  });
}
