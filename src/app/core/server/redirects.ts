import type { DeviceHttp } from '../../../platform/ports';

const REDIRECTS = [301, 302, 303, 307, 308];
const MOST_REDIRECTS = 10;

/** Once a redirect has led to another server, the headers stay behind. */
export async function getFollowingRedirects(
  http: DeviceHttp,
  url: URL,
  headers: Record<string, string>,
): Promise<Response> {
  for (let followed = 0; followed <= MOST_REDIRECTS; followed++) {
    const answer = await http.get(url.href, headers);
    const location = answer.headers.get('Location');
    if (!location || !REDIRECTS.includes(answer.status)) return answer;
    const target = new URL(location, url);
    if (!/^https?:$/.test(target.protocol)) throw new Error('The redirect leads to no server');
    if (target.origin !== url.origin) headers = {};
    url = target;
  }
  throw new Error('The redirects do not end');
}

/**
 * A page cannot see where a redirect leads, and the browser takes the headers along. So it may follow one
 * only within the page's own server, and none from a service elsewhere.
 */
export function withoutForeignRedirects(url: URL): RequestInit {
  return url.origin === location.origin ? { mode: 'same-origin' } : { redirect: 'error' };
}
