import { RequestFailure } from '../../../common/http/server-http';
import type { PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';

/** What the service says about its refusal; `otherwise` when it says nothing. */
export function refusalPopup(failure: unknown, otherwise: PopupOptions): PopupOptions {
  const { errors, message } = (failure instanceof RequestFailure && failure.data) || {};
  if (!errors && !message) return otherwise;
  return { ...errorPopup(message ?? ''), subtitle: errors && String(errors) };
}
