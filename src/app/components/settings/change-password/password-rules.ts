/** The service takes no shorter password. */
export const MIN_LENGTH = 6;

const NOT_SAVED = 'Error saving your update, please try again';

const REFUSALS: Partial<Record<string, string>> = {
  OLD_PASSWORD_INCORRECT: 'Your old password is incorrect, please try again',
  NEW_PASSWORD_INVALID:
    'Your new password is not long enough, please ensure you have 6 charecters or more',
};

/** What to say before anything is sent; null when nothing is wrong. */
export function mistakeIn(typed: {
  oldPassword: string;
  newPassword: string;
  confirmNewPassword: string;
}): string | null {
  if (!typed.oldPassword) return 'Old Password Incorrect';
  if (!typed.newPassword) return 'Enter a New Password';
  if (typed.newPassword === typed.confirmNewPassword) return null;
  return 'The new password does not match the new password confirmation!';
}

/** What the service's code for its refusal means. */
export function refusalMeaning(code: string | null | undefined): string {
  return REFUSALS[code ?? ''] ?? NOT_SAVED;
}
