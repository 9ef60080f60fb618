import type { Dialogs, PopupOptions } from './dialogs';

/**
 * What a screen gets as its `Dialogs`. Work that it began can end after it was left. Then nothing opens, as if "Cancel"
 * had been tapped at once: neither what `closesWithScreen`, nor anything for the next person at a shared tablet.
 */
export function dialogsOfScreen(dialogs: Dialogs, shown: () => boolean) {
  let departures = dialogs.departures;
  const own = dialogsUntil(
    dialogs,
    ({ closesWithScreen }) => !shown() && (!!closesWithScreen || departures !== dialogs.departures),
  );
  return { dialogs: own, left: () => void (departures = dialogs.departures) };
}

/**
 * The same for a service that outlives screens: made when work begins, it says nothing to the next person at the end.
 *
 *     const dialogs = dialogsForNow(this.dialogs);
 *     if (!(await this.send())) await dialogs.alert(NOT_SENT);
 */
export function dialogsForNow(dialogs: Dialogs): Dialogs {
  const { departures } = dialogs;
  return dialogsUntil(dialogs, () => departures !== dialogs.departures);
}

function dialogsUntil(dialogs: Dialogs, isTooLate: (options: PopupOptions) => boolean): Dialogs {
  const own = Object.create(dialogs) as Dialogs;
  own.open = (options) =>
    isTooLate(options)
      ? { options, closed: Promise.resolve(), close: () => undefined }
      : dialogs.open(options);
  own.showLoading = (...load) => (isTooLate({}) ? () => undefined : dialogs.showLoading(...load));
  return own;
}
