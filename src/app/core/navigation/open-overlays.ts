/** Lists of choices, popovers and sheets. Popups of `Dialogs` say themselves whether they close with their screen. */
const OF_THE_SCREEN = 'ion-popover, ion-alert, ion-action-sheet, ion-modal:not(.popup)';

/**
 * Closes what the screen on show has opened last over the page, or else the side menu, but nothing beneath a popup, nor
 * a form whose entries are on their way: they may be refused. False when there is nothing.
 */
export function closeTopOverlay(isBusy: boolean): boolean {
  const isOpen = `:is(${OF_THE_SCREEN}):not(.overlay-hidden)`;
  const top = [...document.querySelectorAll<HTMLIonPopoverElement>(isOpen)].at(-1);
  const popup = 'ion-modal.popup:not(.overlay-hidden)';
  const isBeneath = document.querySelector(popup) && !top?.matches(`${popup} ~ *`);
  if (!isBeneath && !isBusy) void top?.dismiss();
  if (top || isBeneath) return !!top;
  const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
  void menu?.close();
  return !!menu;
}

/** Closes what the screen that is left has opened over the page, and the side menu. */
export function closeOverlays(): void {
  // The elements' own operations: importing Ionic's controllers would burden the first load.
  for (const overlay of document.querySelectorAll<HTMLIonPopoverElement>(OF_THE_SCREEN)) {
    void overlay.dismiss?.();
  }
  void document.querySelector('ion-menu')?.close?.(false);
}
