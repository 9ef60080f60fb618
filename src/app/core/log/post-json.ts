/**
 * Hands a record to an outside service, without the headers of the app's own server. Plain text spares
 * the question that browsers ask another server before they send JSON.
 */
export async function postJson(
  send: typeof fetch,
  address: string,
  record: unknown,
): Promise<string> {
  const response = await send(address, { method: 'POST', body: JSON.stringify(record) });
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return response.text();
}
