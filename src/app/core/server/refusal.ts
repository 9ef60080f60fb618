import { RequestFailure } from '../../../common/http/server-http';

/** What the service says about its refusal, else the given words. */
export function refusalText(error: unknown, otherwise: string): string {
  const message: unknown = error instanceof RequestFailure ? error.data?.message : null;
  return typeof message === 'string' && message ? message : otherwise;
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
