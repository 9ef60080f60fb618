import { AppLauncher as Launcher } from '@capacitor/app-launcher';
import { outsideAddress } from '../outside-address';
import type { AppLauncher, SystemBrowser } from '../ports';

export const phoneAppLauncher: AppLauncher = {
  canLaunch: async (scheme) => (await Launcher.canOpenUrl({ url: scheme })).value,
  launch: async (url) => (await Launcher.openUrl({ url })).completed,
};

export const phoneBrowser: SystemBrowser = {
  open(address) {
    const url = outsideAddress(address);
    if (url) Launcher.openUrl({ url: url.href }).catch((error) => console.warn(error));
  },
};
