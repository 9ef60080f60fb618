import type { PopupOptions } from './dialogs';

/** Something that the person asked for did not work. */
export function errorPopup(text: string): PopupOptions {
  return { icon: 'alert', title: 'Error', text };
}
