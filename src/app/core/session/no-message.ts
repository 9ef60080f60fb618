/** Rejection of a sign-in when the server's refusal is already on screen. */
export const NO_MESSAGE = 'NO_MESSAGE';
