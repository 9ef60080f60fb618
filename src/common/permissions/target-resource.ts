import type { ServerHttp } from '../http/server-http';

/**
 * The records of one target, such as the views of a role. A record is written as it is; `get` and `delete` name one
 * by the id that its kind goes by:
 *
 *     views.delete({ viewId })
 */
export class TargetResource<T extends object, Key extends string = never> {
  constructor(
    private readonly http: ServerHttp,
    private readonly url: string,
  ) {}

  query(): Promise<T[]> {
    return this.http.getList(this.url);
  }

  /** Without an id the target itself. Null when the answer is empty. */
  async get(target?: Record<Key, string>): Promise<T | null> {
    return (await this.http.get<T | null>(this.address(target))).data;
  }

  /** Resolves with the written record, where the service answers with it. */
  async save<Saved = T>(record: object): Promise<Saved | null> {
    return (await this.http.post<Saved | null>(this.url, record)).data;
  }

  async update(record: object): Promise<void> {
    await this.http.put(this.url, record);
  }

  async delete(target: Record<Key, string>): Promise<void> {
    await this.http.delete(this.address(target));
  }

  private address(target?: Record<Key, string>): string {
    const ids = Object.values<string>(target ?? {});
    return [this.url, ...ids.map(encodeURIComponent)].join('/');
  }
}
