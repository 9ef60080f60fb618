import { Capacitor } from '@capacitor/core';
import { Keyboard } from '@capacitor/keyboard';
import { StatusBar, Style } from '@capacitor/status-bar';
import type { DeviceScreen } from '../ports';
import { stopListening } from './plugin-events';

export const phoneScreen: DeviceScreen = {
  // The plugin names the style by its background: light text for a dark one.
  lightStatusBar: () => attempt(StatusBar.setStyle({ style: Style.Dark })),
  hideStatusBar: () => attempt(StatusBar.hide()),
  showStatusBar: () => attempt(StatusBar.show()),
  showKeyboardAccessoryBar() {
    if (Capacitor.getPlatform() === 'ios') {
      attempt(Keyboard.setAccessoryBarVisible({ isVisible: true }));
    }
  },
  hideKeyboard: () => attempt(Keyboard.hide()),
  onKeyboard(listener) {
    const stopShown = stopListening(Keyboard.addListener('keyboardDidShow', () => listener(true)));
    const stopHidden = stopListening(
      Keyboard.addListener('keyboardDidHide', () => listener(false)),
    );
    return () => {
      stopShown();
      stopHidden();
    };
  },
};

/** The looks of the screen stop nothing when they cannot be had. */
function attempt(change: Promise<void>): void {
  change.catch((error) => console.warn(error));
}
