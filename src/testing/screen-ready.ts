import { vi } from 'vitest';
import { settled } from './fake-server';

/** Everything that a screen has started has ended, the loading of code for its first use too. */
export async function screenReady(screen: { whenStable(): Promise<unknown> }): Promise<void> {
  for (let round = 0; round < 2; round++) {
    for (let i = 0; i < 8; i++) {
      await settled();
      await screen.whenStable();
    }
    await vi.dynamicImportSettled();
  }
}
