// Runs before each spec file: those of one worker share a page and the elements that Ionic has defined in it.

document.body.replaceChildren();

/**
 * Ionic's elements draw again only after the frame that they asked for, so none may be lost with a test's fake timers:
 * it comes with those or with the real ones, whichever is first.
 */
const afterRealTime = globalThis.setTimeout;
const waiting = new Map<number, FrameRequestCallback>();
let latest = 0;

globalThis.requestAnimationFrame = (draw) => {
  const frame = ++latest;
  waiting.set(frame, draw);
  const show = () => {
    if (waiting.delete(frame)) draw(performance.now());
  };
  setTimeout(show, 16);
  afterRealTime(show, 16);
  return frame;
};
globalThis.cancelAnimationFrame = (frame) => void waiting.delete(frame);

/** The page has no layout: nothing in it changes its size. */
globalThis.ResizeObserver ??= class {
  observe = (): void => undefined;
  unobserve = (): void => undefined;
  disconnect = (): void => undefined;
};

/** Nor does anything come into view: a long list keeps the rows that it builds first. */
globalThis.IntersectionObserver ??= class {
  observe = (): void => undefined;
  disconnect = (): void => undefined;
} as never;

export {};
