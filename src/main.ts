/*
 * Starts the app, or else a small page that gets the reason why it could not start. The platform's
 * providers and the deployment settings are loaded side by side and go into the root injector, so
 * both are there before the first component is made. A failure in loading or in bootstrapping
 * leads to a second Angular application, which receives the error as a provider.
 */
import { inject, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { App } from './app/app';
import { signInState } from './app/components/authorization/sign-in.state';
import { LoginController } from './app/components/authorization/sign-in.ctrl';
import { provideNavigation } from './app/core/navigation/navigation';
import { DEPLOYMENT, loadDeployment } from './app/core/server/deployment-settings';
import { ResponseObserver } from './app/core/server/response-observer';
import { provideIonic } from './app/core/startup/provide-ionic';
import { RESPONSE_HOOKS } from './common/http/server-http';
import { loadPlatform } from './platform/platform';

async function start(): Promise<void> {
  const [platform, deployment] = await Promise.all([loadPlatform(), loadDeployment()]);
  await bootstrapApplication(App, {
    providers: [
      provideZonelessChangeDetection(),
      provideIonic(),
      provideNavigation(() => import('./app/screens').then((m) => m.screens), {
        state: signInState,
        component: LoginController,
      }),
      ...platform,
      { provide: DEPLOYMENT, useValue: deployment },
      { provide: RESPONSE_HOOKS, useFactory: () => [inject(ResponseObserver)] },
    ],
  });
}

async function tellWhyNot(failure: unknown): Promise<void> {
  console.warn('The app cannot start:', failure);
  // Imported only after a failure, so that a normal start need not load this screen.
  const { START_FAILURE, StartFailure } = await import('./app/core/startup/start-failure');
  await bootstrapApplication(StartFailure, {
    providers: [provideZonelessChangeDetection(), { provide: START_FAILURE, useValue: failure }],
  });
}

start().catch(tellWhyNot);
