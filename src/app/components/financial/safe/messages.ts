import { errorPopup } from '../../../core/dialogs/error-popup';

/** What is marked would be missing in what is booked. */
export const MISTYPED = errorPopup('Please correct the marked amounts.');

export const NOT_SUBMITTED = errorPopup(
  'Error submitting safe information. Please try again later.',
);
