import { type Provider, signal } from '@angular/core';
import { TransitionService } from '@uirouter/core';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';

/** For a form of its own, which asks whoever leaves it: here nobody does. What a test says of the screen comes behind. */
export const onScreen: Provider[] = [
  {
    provide: CURRENT_SCREEN,
    useValue: { state: { name: '' }, params: {}, shown: signal(true) },
  },
  { provide: TransitionService, useValue: { onBefore: () => () => undefined } },
];
