import type { Page } from '../../../common/haccp/haccp-records';

/** A long list of the service, one page after the other for as long as somebody reads on. */
export async function* pagesOf<T>(
  request: (page: number) => Promise<Page<T>>,
): AsyncGenerator<readonly T[]> {
  for (let number = 1; ; number++) {
    const { results, isLast } = await request(number);
    if (results.length) yield results;
    if (isLast || !results.length) return;
  }
}
