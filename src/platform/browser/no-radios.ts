import type { BluetoothLe } from '../bluetooth';
import type { TcpSockets } from '../tcp-sockets';
import type { WifiInfo } from '../wifi-info';

function refuse(): Promise<never> {
  return Promise.reject(new Error('A browser has no access to devices nearby'));
}

/** A page may not look for Bluetooth devices by itself. */
export const noBluetooth: BluetoothLe = {
  present: false,
  isEnabled: async () => false,
  enable: refuse,
  scan: refuse,
  stopScan: async () => undefined,
  connect: refuse,
  disconnect: refuse,
  isConnected: async () => false,
  read: refuse,
  write: refuse,
  writeWithoutResponse: refuse,
  subscribe: refuse,
};

export const noTcpSockets: TcpSockets = {
  present: false,
  connect: () => ({
    opened: refuse(),
    isOpen: false,
    write: refuse,
    close: () => undefined,
  }),
  ping: async () => false,
};

export const noWifi: WifiInfo = {
  present: false,
  isEnabled: async () => false,
  askPermission: refuse,
  connectedNetwork: refuse,
  scan: refuse,
};
