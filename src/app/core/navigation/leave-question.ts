import { DestroyRef, inject, Injectable } from '@angular/core';
import { type IStateMatch, type Transition, TransitionService } from '@uirouter/core';
import { DeviceFacts } from '../../../platform/ports';
import { Dialogs } from '../dialogs/dialogs';
import { CURRENT_SCREEN } from './current-screen';
import { leavesScreenInPlace, type ScreenState } from './screen-state';

/** Ways to another screen on which somebody has given up what is entered here: nobody is asked twice. */
const AGREED = new WeakSet<Transition>();

/**
 * While something would be lost, asks before anything leads from this screen to another one of the frame: a back button,
 * home, an address or a message. While the screen is covered, nothing does. What is lost can depend on the state there.
 * In a browser, a reload and a closed tab lead away too, and the browser asks in its own words.
 * With `endsWithOutlet`, another outlet empties the screen, and is asked about too. Call it where `inject` works. For most
 * forms `askAboutChanges` does it.
 *
 *     askBeforeLeaving(() => this.hasUnsaved());
 */
export function askBeforeLeaving(
  isLost: (to: string) => boolean,
  { endsWithOutlet = false } = {},
): void {
  const dialogs = inject(Dialogs);
  const { state, shown } = inject(CURRENT_SCREEN);
  let isAsking = false;

  const ask = async (way: Transition) => {
    isAsking = true;
    const isGivenUp = await mayDiscard(dialogs);
    isAsking = false;
    if (isGivenUp) AGREED.add(way);
    return isGivenUp;
  };
  /** An address without a screen leaves this one in place: the next one leads away from it. */
  const leadsAway = (transition: Transition) => {
    const [from, to] = [transition.from(), transition.to()] as ScreenState[];
    const isExited = transition.exiting().some(({ name }) => name === state.name);
    return shown() && !leavesScreenInPlace(to) && (isExited || leavesScreenInPlace(from));
  };
  const mayLeave = (transition: Transition) => {
    if (!leadsAway(transition)) return true;
    const way = transition.originalTransition();
    if (AGREED.has(way) || !isLost(transition.to().name!)) return true;
    return !isAsking && !dialogs.loading() && ask(way);
  };
  /** Nobody is asked who signs out, but the browser's back button can lead to sign-in, too. */
  const isAskedAbout: IStateMatch = (to, transition) =>
    to!.name.startsWith('tab.') ||
    (to!.name === 'signin' && transition!.options().source === 'url');
  // Hooks that lead elsewhere come first.
  const options = { priority: -1 };
  const stop = inject(TransitionService).onBefore({ to: isAskedAbout }, mayLeave, options);
  const ending = inject(DestroyRef);
  ending.onDestroy(() => void stop());
  if (!inject(DeviceFacts).hasDevice) {
    const unload = (event: BeforeUnloadEvent) => {
      if (shown() && isLost('')) event.preventDefault();
    };
    window.addEventListener('beforeunload', unload);
    ending.onDestroy(() => window.removeEventListener('beforeunload', unload));
  }
  if (!endsWithOutlet) return;
  const { forms } = inject(OutletForms);
  const mayEnd = async () => !shown() || !isLost('') || mayDiscard(dialogs);
  forms.add(mayEnd);
  ending.onDestroy(() => forms.delete(mayEnd));
}

/** What is open and ends with the outlet: whoever offers another one in the frame asks here first. */
@Injectable({ providedIn: 'root' })
export class OutletForms {
  readonly forms = new Set<() => Promise<boolean>>();

  /** False when somebody wants to go on with what is entered. */
  async mayEnd(): Promise<boolean> {
    for (const mayEnd of this.forms) if (!(await mayEnd())) return false;
    return true;
  }
}

/**
 * Lets no back button leave this screen while it sends what must not be sent again: who came back would not see it yet.
 * Call it where `inject` works.
 */
export function stayWhile(isSending: () => boolean): void {
  const stop = inject(TransitionService).onBefore({}, (transition) => {
    const { source, custom } = transition.options();
    const isStepBack = source === 'url' || !!(custom as { back?: boolean } | undefined)?.back;
    return !(isStepBack && isSending());
  });
  inject(DestroyRef).onDestroy(() => void stop());
}

/** Asks whether what was entered can be given up. */
export async function mayDiscard(dialogs: Dialogs): Promise<boolean> {
  let isGivenUp = false;
  await dialogs.open({
    title: 'Discard Changes',
    text: 'What you have entered is not saved yet, and will be lost.',
    buttons: [
      { text: 'Discard', destructive: true, tapped: () => void (isGivenUp = true) },
      { text: 'Cancel', main: true },
    ],
  }).closed;
  return isGivenUp;
}
