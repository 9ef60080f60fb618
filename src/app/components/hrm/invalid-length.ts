import { RequestFailure } from '../../../common/http/server-http';

/** The service refuses a shift for its length. It says so as text. */
export function hasInvalidLength(failure: unknown): boolean {
  return failure instanceof RequestFailure && failure.data?.hasError === 'true';
}
