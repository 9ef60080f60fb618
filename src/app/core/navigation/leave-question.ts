import { DestroyRef, inject } from '@angular/core';
import { type Transition, TransitionService } from '@uirouter/core';
import { Dialogs } from '../dialogs/dialogs';
import { CURRENT_SCREEN } from './current-screen';
import { leavesScreenInPlace, type ScreenState } from './screen-state';

export interface LeaveQuestion {
  title: string;
  text: string;
  /** The button that gives up what is there. */
  discard: string;
}

/**
 * Asks before anything leads from this screen to another one of the frame: a back button, home, an address or a message.
 * While the screen is covered, nothing does. The question can depend on the state there. Call it where `inject` works.
 *
 *     askBeforeLeaving(() => this.hasUnsaved() && { title: 'Discard Order', text: 'It is not saved.', discard: 'Discard' });
 */
export function askBeforeLeaving(question: (to: string) => LeaveQuestion | false): void {
  const dialogs = inject(Dialogs);
  const { state, shown } = inject(CURRENT_SCREEN);
  let isAsking = false;
  /** A way that was agreed to may lead on: nobody is asked twice. */
  let agreed: Transition | null = null;

  const ask = async (asked: LeaveQuestion, way: Transition) => {
    isAsking = true;
    const isGivenUp = await isDiscarded(dialogs, asked);
    isAsking = false;
    if (isGivenUp) agreed = way;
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
    const asked = way !== agreed && question(transition.to().name!);
    if (!asked) return true;
    return !isAsking && !dialogs.loading() && ask(asked, way);
  };
  // Hooks that lead elsewhere come first.
  const options = { priority: -1 };
  const stop = inject(TransitionService).onBefore({ to: 'tab.**' }, mayLeave, options);
  inject(DestroyRef).onDestroy(() => void stop());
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

async function isDiscarded(
  dialogs: Dialogs,
  { title, text, discard }: LeaveQuestion,
): Promise<boolean> {
  let isGivenUp = false;
  const buttons = [
    { text: discard, tapped: () => void (isGivenUp = true) },
    { text: 'Cancel', main: true },
  ];
  await dialogs.open({ title, text, buttons }).closed;
  return isGivenUp;
}
