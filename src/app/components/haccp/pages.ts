import type { Page } from '../../../common/haccp/haccp-records';

/** A long list of the service, one page after the other for as long as somebody reads on. */
export async function* pagesOf<T>(
  request: (page: number) => Promise<Page<T> | null>,
): AsyncGenerator<readonly T[]> {
  for (let number = 1; ; number++) {
    const page = await request(number);
    if (!page?.results?.length) return;
    yield page.results;
    // Where the service does not say how many there are, this page is all.
    const { currentPage, maxResultsPerPage, totalItems } = page.pagingInfo ?? {};
    const seen = (currentPage ?? number) * (maxResultsPerPage ?? Infinity);
    if (seen >= (totalItems ?? 0)) return;
  }
}
