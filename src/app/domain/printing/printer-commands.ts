/** A line that reads or changes one of the printer's settings. */
export function settingsLine(verb: 'getvar' | 'setvar' | 'do', ...values: string[]): string {
  return `! U1 ${verb}${values.map((value) => ` "${value}"`).join('')}`;
}

const END = ' \r\n';

export const ASK_IP_ADDRESS = settingsLine('getvar', 'ip.addr') + END;
export const ASK_NETWORK = settingsLine('getvar', 'wlan.essid') + END;
export const ASK_CONFIGURATION = '^XA^HH^XZ';
export const PRINT_NETWORK_LABEL = '^XA~WL^XZ';
export const RESTART = settingsLine('do', 'device.reset', '') + END;
export const RESET_CONFIGURATION = '^XA^JUF^XZ\n^XA^JUS^XZ\n' + RESTART;
export const RESET_NETWORK = [
  '^XA^JUN^XZ',
  '^XA^JUS^XZ',
  settingsLine('do', 'device.restore_defaults', 'bluetooth'),
  settingsLine('do', 'device.restore_defaults', 'ip'),
  settingsLine('do', 'device.restore_defaults', 'wlan'),
  RESTART,
].join('\n');

/**
 * Whether a typed text can stand inside a command. Some characters would end its value and begin another one, and those
 * beyond one byte would arrive as others.
 */
export function fitsIntoCommand(text: string): boolean {
  // eslint-disable-next-line no-control-regex -- line ends separate commands
  return !/[\^~,\x00-\x1f]|[^\x00-\xff]/.test(text);
}

/** One byte for each character, its code modulo 256. */
export function toBytes(command: string): Uint8Array {
  return Uint8Array.from({ length: command.length }, (_, place) => command.charCodeAt(place));
}

export function toText(bytes: Uint8Array): string {
  return Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');
}
