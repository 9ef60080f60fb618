import { inject, InjectionToken } from '@angular/core';
import { ApiService } from './api.service';
import { type QueryValue, type RequestOptions, ServerHttp } from './http/server-http';

export type ResourceParameters = Record<string, QueryValue>;

/**
 * The records behind one path of the service. In the path, `:name` stands for the parameter of
 * that name and is dropped without a value; parameters that the path does not name go into the query.
 */
export class RestResource<T extends object> {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  constructor(
    private readonly path: string,
    /** Fields of a saved record that serve as parameters. */
    private readonly bound: readonly (keyof T & string)[],
  ) {}

  async get(parameters: ResourceParameters = {}): Promise<T | null> {
    const { url, params } = this.address(parameters);
    return (await this.http.get<T | null>(url, { params })).data;
  }

  async query(parameters: ResourceParameters = {}): Promise<T[]> {
    const { url, params } = this.address(parameters);
    return (await this.http.get<T[] | null>(url, { params })).data ?? [];
  }

  /** Resolves with the server's answer, which need not be the record. */
  async save<A = T>(
    record: T,
    parameters: ResourceParameters = {},
    options: Pick<RequestOptions, 'timeout'> = {},
  ): Promise<A | null> {
    const fields = this.bound.map((field) => [field, record[field] as QueryValue]);
    const { url, params } = this.address({ ...Object.fromEntries(fields), ...parameters });
    return (await this.http.post<A | null>(url, record, { ...options, params })).data;
  }

  async delete(parameters: ResourceParameters = {}): Promise<void> {
    const { url, params } = this.address(parameters);
    await this.http.delete(url, { params });
  }

  private address(parameters: ResourceParameters): { url: string; params: ResourceParameters } {
    const params = { ...parameters };
    const segments = this.path.split('/').flatMap((segment) => {
      if (!segment.startsWith(':')) return segment;
      const name = segment.slice(1);
      const value = String(params[name] ?? '');
      delete params[name];
      return value ? encodeURIComponent(value) : [];
    });
    return { url: this.api.getUrl(segments.join('/')), params };
  }
}

/** A resource to `inject`. */
export function restResource<T extends object>(
  path: string,
  ...bound: (keyof T & string)[]
): InjectionToken<RestResource<T>> {
  return new InjectionToken(path, { factory: () => new RestResource<T>(path, bound) });
}
