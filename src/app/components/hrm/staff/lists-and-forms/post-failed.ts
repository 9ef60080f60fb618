import type { PopupOptions } from '../../../../core/dialogs/dialogs';

/** A new record could not be stored. */
export const POST_FAILED: PopupOptions = { text: 'POST(add) failed!' };
