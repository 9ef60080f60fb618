import { RequestFailure } from '../../../common/http/server-http';

/** What the service says about its refusal, else the given words. */
export function refusalText(error: unknown, otherwise: string): string {
  const message: unknown = error instanceof RequestFailure ? error.data?.message : null;
  return typeof message === 'string' && message ? message : otherwise;
}

/** Why the service has said no, else the given words: of trouble of its own it has nothing to say that helps. */
export function reasonOf(error: unknown, otherwise: string): string {
  return isClientError(error) ? refusalText(error, otherwise) : otherwise;
}

/** An error status of the service itself; a gateway's says nothing of the record. */
export function isRefusal(error: unknown): boolean {
  return (
    error instanceof RequestFailure && error.status >= 400 && ![502, 504].includes(error.status)
  );
}

/** Such as a record that has been removed or closed since: no later try would fare better. */
export function isForGood(error: unknown): boolean {
  return error instanceof RequestFailure && [400, 404, 409, 410, 422].includes(error.status);
}

/** The service itself has answered no. Without an answer, or when it is in trouble, asking again may help. */
export function isClientError(failure: unknown): failure is RequestFailure {
  return failure instanceof RequestFailure && failure.status >= 400 && failure.status < 500;
}
