import type { ScreenLoader, ScreenState } from '../../../core/navigation/screen-state';
import { beginsAt } from '../begins-at';

/** A screen that works with what the access screen has read, and what the screens in between have added. */
function later(name: string, url: string, title: string, screen: ScreenLoader): ScreenState {
  return {
    name: `tab.safeMngmt${name}`,
    url: `/financial/safeManagement/${url}`,
    title,
    keep: false,
    params: { config: null, session: null, entries: null, action: null },
    redirectTo: beginsAt('tab.safeMngmtAuth'),
    screen,
  };
}

const confirmations: ScreenLoader = () =>
  import('./booking/safe-mngmt-global-confirmations.ctrl').then(
    (m) => m.SafeMngmtGlobalConfirmations,
  );

export const safeStates: ScreenState[] = [
  {
    name: 'tab.safeMngmtAuth',
    url: '/financial/safeManagement',
    title: 'Safe Management',
    root: true,
    keep: false,
    screen: () => import('./safe-mngmt.ctrl').then((m) => m.SafeMngmtCtrl),
  },
  later('Actions', 'actions', 'Safe Management Actions', () =>
    import('./safe-mngmt-action.ctrl').then((m) => m.SafeMngmtActionCtrl),
  ),
  later('SafeCount', 'safeCount', 'Safe Count', () =>
    import('./actions/safe-mngmt-safe-count.ctrl').then((m) => m.SafeMngmtSafeCountCtrl),
  ),
  later('ReceiveChange', 'receiveChange', 'Receive Change', () =>
    import('./actions/safe-mngmt-receive-change.ctrl').then((m) => m.SafeMngmtReceiveChangeCtrl),
  ),
  later('Payout', 'safePayout', 'Safe Payout', () =>
    import('./actions/safe-mngmt-payout.ctrl').then((m) => m.SafeMngmtPayoutCtrl),
  ),
  later('PrepareDeposit', 'prepareDeposit', 'Prepare Deposit', () =>
    import('./actions/safe-mngmt-prep-deposit.ctrl').then((m) => m.SafeMngmtPrepDepositCtrl),
  ),
  later('DepositToBank', 'depositTobank', 'Deposit to Bank', () =>
    import('./actions/safe-mngmt-deposit-to-bank.ctrl').then((m) => m.SafeMngmtDepositToBankCtrl),
  ),
  later('Transfer', 'safeTransfer', 'Safe Transfer', () =>
    import('./actions/safe-mngmt-transfer.ctrl').then((m) => m.SafeMngmtTransferCtrl),
  ),
  later('ConfirmTillFloat', 'confirmFloat', 'Confirm Floats', confirmations),
  later('ConfirmLodgement', 'confirmLodgement', 'Confirm Deposits', confirmations),
  later('ConfirmWitness', 'confirmWitness', 'Confirm Witness', confirmations),
  later('ConfirmSummary', 'summary', 'Safe Summary', () =>
    import('./booking/safe-mngmt-global-submission.ctrl').then((m) => m.SafeMngmtGlobalSubmission),
  ),
];
