/** What the log keeps of a failure. */
export function asJson(reason: unknown): string {
  return JSON.stringify(reason instanceof Error ? { message: reason.message } : reason) ?? '';
}
