import { RequestFailure } from '../../../common/http/server-http';

/** Why a request brought nothing, in the server's own words where it has some. */
export function failureText(failure: unknown): string {
  const { status, data } =
    failure instanceof RequestFailure ? failure : { status: 500, data: null };
  if (typeof data?.message === 'string' && data.message) return data.message;
  return status === 0
    ? 'The server did not answer. Please check your connection and try again.'
    : 'The server could not do this now. Please try again later.';
}
