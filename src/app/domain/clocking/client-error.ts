import { RequestFailure } from '../../../common/http/server-http';

/** The service has answered no. Without an answer, or when it is in trouble itself, asking again may help. */
export function isClientError(failure: unknown): failure is RequestFailure {
  return failure instanceof RequestFailure && failure.status >= 400 && failure.status < 500;
}
