import type { PopupOptions } from '../dialogs/dialogs';
import { connectionProblem } from './connection-problem';
import type { ConnectionResult } from './server.service';

const WEAK = [
  'Quorvane app detects a weak connection in your current location.',
  'Please move to a location with stronger connection and try again.',
].join('\n\n');

/** Like `connectionProblem`, without the score, which only the sign-in screen tells. */
export function connectionNeeded(connection: ConnectionResult): PopupOptions | null {
  const problem = connectionProblem(connection);
  return problem && connection.connected ? { ...problem, text: WEAK } : problem;
}
