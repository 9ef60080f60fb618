import { RESTART, settingsLine } from '../../../../domain/printing/printer-commands';

/** Puts the printer into the network and restarts it. Both values have to fit into a command. */
export function prepareWirelessConfigCommand(network: string, key: string): string {
  return [
    '^XA',
    '^WIA', // an address by any method
    '^NC2', // wireless comes first
    '^NPP',
    '^KC0,0,,',
    '^WAD,D',
    '^WEOFF,1,,,,,,',
    '^WP0,0',
    '^WR,,,,100',
    `^WS${network},I,L,,,`,
    '^NBS',
    '^WLOFF,,',
    '^WKOFF,,,,',
    `^WX09,${key.toUpperCase()}`, // WPA with a pre-shared key
    '^XZ',
    '^XA',
    '^JUS',
    '^XZ',
    settingsLine('setvar', 'wlan.country_code', 'not selected'),
    settingsLine('setvar', 'wlan.international_mode', 'off'),
    settingsLine('setvar', 'wlan.allowed_band', 'all'),
    RESTART,
  ].join('\n');
}

/** What is wrong with a pass phrase for WPA; null when nothing is. */
export function passPhraseFault(phrase: string): string | null {
  if (phrase.length < 8) return 'Password must be at least 8 characters';
  if (phrase.length > 63) return 'Password must must not be longer than 63 characters';
  // eslint-disable-next-line no-control-regex -- a tab is allowed
  return /^[\x01-\x7e]*$/.test(phrase) ? null : 'Password contains strange characters';
}
