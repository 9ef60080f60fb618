import { effect, inject, signal } from '@angular/core';
import { Dialogs } from '../dialogs/dialogs';
import { ScreenWork } from '../dialogs/screen-work';
import { listen } from '../event-bus';
import { CURRENT_SCREEN } from './current-screen';
import { askBeforeLeaving, mayDiscard } from './leave-question';

export interface FormChanges {
  /** Something is entered that is not stored. */
  exist(): boolean;
  /** What is entered, or what is given here, is stored now: nobody is asked about that. */
  settle(stored?: unknown): void;
  /** For what takes the place of the form while its screen stays: asks first, and is false when somebody goes on here. */
  mayReplace(): Promise<boolean>;
}

/**
 * Asks whoever leaves a form that differs from what was opened or last saved. `entered` reads what people can change
 * there, from signals; null while it is still on its way. Call it in the constructor:
 *
 *     askAboutChanges(() => this.record());
 *
 * What `ScreenWork.change` leaves after its change is stored; other forms say so with `settle()`. `endsWithOutlet` is for
 * those that another outlet empties. Where `goesAlong` is true, the next screen gives the entries back.
 */
export function askAboutChanges(
  entered: () => unknown,
  { endsWithOutlet = false, goesAlong = (_to: string): boolean => false } = {},
): FormChanges {
  const dialogs = inject(Dialogs);
  const { shown } = inject(CURRENT_SCREEN);
  /** As text; null until it is there. */
  const opened = signal<string | null>(null);
  const textNow = () => asText(entered());

  effect(() => {
    if (!isThere(entered())) opened.set(null);
    else if (opened() === null) opened.set(textNow());
  });

  const changes: FormChanges = {
    exist: () => isThere(entered()) && ![null, textNow()].includes(opened()),
    // Without a text the form is opened anew, as it is once it has come to rest.
    settle: (stored) => opened.set(stored === undefined ? null : asText(stored)),
    mayReplace: async () => {
      // A dialog that closes with its screen asks nobody.
      const isAgreed = !shown() || !changes.exist() || (await mayDiscard(dialogs));
      if (isAgreed) changes.settle();
      return isAgreed;
    },
  };
  askBeforeLeaving((to) => changes.exist() && !goesAlong(to), { endsWithOutlet });
  if (endsWithOutlet) listen('companyChanged', () => changes.settle());
  inject(ScreenWork, { optional: true })?.whenStored(() => changes.settle());
  return changes;
}

function isThere(entered: unknown): boolean {
  return entered !== null && entered !== undefined && entered !== false;
}

/** The same for everything that looks the same in a form: an emptied field as an untouched one, 5 as "5". */
function asText(entered: unknown): string {
  return JSON.stringify(withoutBlanks(entered)) ?? '';
}

function withoutBlanks(value: unknown): unknown {
  if (!isThere(value) || value === '') return undefined;
  if (typeof value !== 'object') return String(value);
  if (Array.isArray(value)) {
    const held = value.map(withoutBlanks);
    return held.some((one) => one !== undefined) ? held : undefined;
  }
  const filled = Object.entries(value!)
    .map(([field, held]) => [field, withoutBlanks(held)] as const)
    .filter(([, held]) => held !== undefined)
    .sort(([a], [b]) => (a < b ? -1 : 1));
  return filled.length ? Object.fromEntries(filled) : undefined;
}
