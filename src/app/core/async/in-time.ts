/** Milliseconds. A weak connection can hang for minutes, with somebody waiting. */
const PATIENCE = 5000;

/** For work that can be done without: settles with it, or with null when it takes too long. The work goes on. */
export async function inTime<T>(work: Promise<T>, patience = PATIENCE): Promise<T | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeUp = new Promise<null>((resolve) => {
    timer = setTimeout(() => resolve(null), patience);
  });
  try {
    return await Promise.race([work, timeUp]);
  } finally {
    clearTimeout(timer);
  }
}
