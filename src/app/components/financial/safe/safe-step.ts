import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { CashUser } from '../../../../common/cash/cash-session-records';
import type { Safe, SafeConfig } from '../../../../common/cash/safe-records';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { askBeforeLeaving } from '../../../core/navigation/leave-question';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import { type BookedAction, hasEntries, SafeEntries } from './safe-entries';

/** Who works on which safe, and where it stands, whichever outlet becomes current meanwhile. */
export interface SafeSession {
  outletId: string;
  safe: Safe;
  user: CashUser;
}

/** What the screens of a safe hand on to each other. */
export interface SafeWork {
  config: SafeConfig;
  session: SafeSession;
  entries: SafeEntries;
}

export type SafeScreen =
  | 'SafeCount'
  | 'ReceiveChange'
  | 'Payout'
  | 'PrepareDeposit'
  | 'DepositToBank'
  | 'ConfirmTillFloat'
  | 'ConfirmLodgement'
  | 'ConfirmWitness'
  | 'ConfirmSummary';

/** What follows an action's own screen, or one of its confirmations. */
export function screenAfter(
  done: 'action' | 'floats' | 'lodgements',
  action: BookedAction,
  config: SafeConfig,
): SafeScreen {
  const asksForFloats = config.allFloats.length && config.showFloatBalance;
  if (done === 'action' && asksForFloats) return 'ConfirmTillFloat';
  const asksForLodgements = config.lodgementsInSafe.length && config.showWaitingForBank;
  // Only a count is asked for both.
  const isTheirTurn = done === 'action' || (done === 'floats' && action === 'SAFE_COUNT');
  if (isTheirTurn && asksForLodgements) return 'ConfirmLodgement';
  return config.witnessUsers && config.showWitness ? 'ConfirmWitness' : 'ConfirmSummary';
}

/** What a screen of a safe was handed, and the ways on. Each screen provides its own. */
@Injectable()
export class SafeStep implements SafeWork {
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly handed = inject(CURRENT_SCREEN).params as unknown as SafeWork & {
    action: BookedAction;
  };

  readonly action = this.handed.action;
  readonly config = this.handed.config;
  readonly session = this.handed.session;
  readonly entries = this.handed.entries;
  readonly symbol = this.config.currency?.symbol ?? '';
  readonly denominations = this.config.currency?.denominations ?? [];
  /** What was entered is no loss any more. */
  isBooked = false;

  constructor() {
    askBeforeLeaving((to) => !isAfterAccess(to) && !this.isBooked && hasEntries(this.entries));
  }

  isAllowed(action: BookedAction): boolean {
    return !!this.config.allowedTransactionTypes?.includes(action);
  }

  open(screen: SafeScreen, action = this.action): void {
    const { config, session, entries } = this;
    void this.states.go(`tab.safeMngmt${screen}`, { config, session, entries, action });
  }

  goOnAfter(done: 'action' | 'floats' | 'lodgements', action = this.action): void {
    this.open(screenAfter(done, action, this.config), action);
  }

  /** The menu takes the place of the action's screens: a step back from it leads to the access screen. */
  async openMenu(config: SafeConfig, entries: SafeEntries): Promise<void> {
    const { session } = this;
    const options = { location: 'replace' } as const;
    // Whoever has gone elsewhere meanwhile stays there.
    await this.states
      .go('tab.safeMngmtActions', { config, session, entries }, options)
      .catch(() => undefined);
    while (isAfterAccess(this.history.backView()?.name)) this.history.removeBackView();
  }
}

function isAfterAccess(screen = ''): boolean {
  return screen.startsWith('tab.safeMngmt') && screen !== 'tab.safeMngmtAuth';
}
