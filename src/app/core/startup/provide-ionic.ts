import {
  type EnvironmentProviders,
  inject,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { initialize, type IonicConfig } from '@ionic/core/components';
// By their files: the package's own entry would bring Angular's forms into the first load.
import { AngularDelegate } from '../../../../node_modules/@ionic/angular/dist/common/providers/angular-delegate';
import { ConfigToken } from '../../../../node_modules/@ionic/angular/dist/common/providers/config';

const config: IonicConfig = {
  mode: 'md',
  animated: false,
  swipeBackEnabled: false,
  // The app's own handler outranks every dialog.
  hardwareBackButton: false,
  useSetInputAPI: true,
} as IonicConfig;

/** Ionic's controls without its navigation, which this app does not use: a tenth less to load at the start. */
export function provideIonic(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    AngularDelegate,
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce');
      initialize(inject(ConfigToken) as IonicConfig);
    }),
  ]);
}
