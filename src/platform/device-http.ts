/** Requests that the device makes itself. They can see where a redirect leads, which a page cannot. */
export abstract class DeviceHttp {
  /** False in a browser. */
  abstract readonly present: boolean;
  /**
   * Follows no redirect: the answer has its status and `Location`, and the content only with a success status.
   * Rejects when there is no complete answer.
   */
  abstract get(url: string, headers: Record<string, string>): Promise<Response>;
}
