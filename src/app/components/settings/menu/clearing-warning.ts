import type { PopupOptions } from '../../../core/dialogs/dialogs';
import type { UnsentWork, WorkKind } from './unsent-work';

/** Works that are sent by themselves or from a list, in their plain form; "in progress" says it of the others. */
const WAITING: readonly WorkKind[] = ['clock event', 'temperature check', 'body check', 'photo'];

/** What to say to somebody who would lose work with the data; null when there is none. */
export function clearingWarning(work: UnsentWork): PopupOptions | null {
  const inProgress = work.transaction ? 'Transaction' : work.count ? 'Count' : null;
  const waiting = WAITING.filter((kind) => work[kind]).map((kind) => amountOf(kind, work[kind]!));
  const isUnsure = Object.values(work).includes(null);
  if (!inProgress && !waiting.length && !isUnsure) return null;
  const parts = [
    inProgress && `You currently have a <b>${inProgress}</b> in progress.`,
    waiting.length && `This device has not sent yet: <b>${waiting.join(', ')}</b>.`,
    isUnsure && 'Some of the data on this device could not be read. It may hold work not sent yet.',
    'Are you sure you want to clear your app data?',
  ];
  return {
    icon: 'alert',
    title: `Local ${inProgress ?? 'Data'}`,
    markup: parts.filter(Boolean).join('<br><br>'),
  };
}

function amountOf(kind: WorkKind, amount: number): string {
  return `${amount} ${kind}${amount === 1 ? '' : 's'}`;
}
