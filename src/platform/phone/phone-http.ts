import { CapacitorHttp } from '@capacitor/core';
import { fromBase64 } from '../bytes';
import type { DeviceHttp } from '../ports';

/** Milliseconds without a sign of the server after which a request fails. */
const SILENCE = 30_000;

export class PhoneHttp implements DeviceHttp {
  readonly present = true;

  constructor(private readonly plugin: Pick<typeof CapacitorHttp, 'get'> = CapacitorHttp) {}

  async get(url: string, headers: Record<string, string>): Promise<Response> {
    const answer = await this.plugin.get({
      url,
      headers,
      responseType: 'blob',
      disableRedirects: true,
      connectTimeout: SILENCE,
      readTimeout: SILENCE,
    });
    const { status, data } = answer;
    // Android leaves the names as the server wrote them.
    const location = Object.entries(answer.headers).find(
      ([name]) => name.toLowerCase() === 'location',
    )?.[1];
    return new Response(status === 200 ? fromBase64(data) : null, {
      status,
      headers: location ? { Location: location } : {},
    });
  }
}
