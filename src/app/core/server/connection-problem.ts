import type { PopupOptions } from '../dialogs/dialogs';
import type { ConnectionResult } from './server.service';

const LOWEST_SCORE = 20;

/** What to tell the user before work that needs the server; null when the connection is good enough. */
export function connectionProblem(connection: ConnectionResult): PopupOptions | null {
  if (!connection.connected) {
    return {
      title: 'Connection Error',
      text: 'Quorvane app requires network connection.\n\nPlease check your connection and try again.',
    };
  }
  if (connection.connectionScore >= LOWEST_SCORE) return null;
  return {
    title: 'Poor Connection',
    text: [
      'Quorvane app detects a weak connection in your current location.',
      `Current connection score: ${connection.connectionScore}`,
      'Please move to a location with stronger connection and try again.',
    ].join('\n\n'),
  };
}
