import type { PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { nameAsMarkup } from '../../core/dialogs/name-as-markup';
import type { LimitDecision } from '../../domain/haccp/limit-decision';

/** What to do about a reading that is out of its limit. `unit` stands behind both figures. */
export function actionRequired(
  reading: number,
  { band, limit }: Pick<LimitDecision, 'band' | 'limit'>,
  action: string,
  unit = '°',
): PopupOptions {
  const side = band === 'low' ? 'above' : 'below';
  const sentence = `Submitted temperature (${reading}${unit}) must be <b>${side}</b> required (${limit}${unit}).`;
  return {
    icon: 'alert',
    title: 'Action Required',
    markup: `${sentence}<br/><br/>${nameAsMarkup(action)}`,
  };
}

/** A form without all that it needs. */
export const INVALID_FIELDS: PopupOptions = {
  icon: 'alert',
  title: 'Invalid Fields',
  text: 'Please fill out all required (*) fields.\n\nTemperature must be numerical (e.g., 75, -2.5).',
};

/** The form stays, with all that was typed. */
export const NOT_SAVED = errorPopup('The check could not be saved. Please try again.');
