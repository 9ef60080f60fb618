import { provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular';
import { App } from './app/app';
import { provideNavigation } from './app/core/navigation/navigation';
import { DEPLOYMENT, loadDeployment } from './app/core/startup/deployment-settings';
import { screens } from './app/screens';
import { loadPlatform } from './platform/platform';

async function start(): Promise<void> {
  const [platform, deployment] = await Promise.all([loadPlatform(), loadDeployment()]);
  await bootstrapApplication(App, {
    providers: [
      provideZonelessChangeDetection(),
      provideIonicAngular({ animated: false, swipeBackEnabled: false, mode: 'md' }),
      provideNavigation(screens),
      ...platform,
      { provide: DEPLOYMENT, useValue: deployment },
    ],
  });
}

start().catch((error: unknown) => console.error(error));
