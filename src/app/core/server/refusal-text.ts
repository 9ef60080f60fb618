import { RequestFailure } from '../../../common/http/server-http';

/** What the service says about its refusal, else the given words. */
export function refusalText(error: unknown, otherwise: string): string {
  const message: unknown = error instanceof RequestFailure ? error.data?.message : null;
  return typeof message === 'string' && message ? message : otherwise;
}
