import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { AppLifecycle } from '../../../platform/ports';
import { Dialogs } from '../dialogs/dialogs';
import type { PersonNavigation } from '../menu/navigation.service';
import { FrameControls } from '../navigation/after-enter';
import { NavigationHistory } from '../navigation/navigation-history';
import { closeTopOverlay } from '../navigation/open-overlays';
import type { ScreenState } from '../navigation/screen-state';
import { CLOCK_SCREENS } from '../session/hand-back';

const ENTRY_SCREENS = new Set([
  'signin',
  'signup',
  'resetPassword',
  'enterPIN',
  'createPIN',
  'confirmPIN',
  'pinEntry',
  'pinEntryOverride',
  'lockScreen',
  'sso',
  'tab.inbox',
  'tab.menu',
]);

const DOCUMENT_EDITOR = 'tab.supplierMgmtActionEdit';
const EQUIPMENT_CHECKS = 'tab.haccpEquipCheckList';
const EQUIPMENT_CHECKS_OF_ANY_AREA = `${EQUIPMENT_CHECKS}({haccpAreaId: 'undefined'})`;

export type BackAction = 'ask to leave' | 'open home' | 'step back';

/** What the hardware back button does on a screen. */
export function backActionOn(
  state: ScreenState,
  showBackButton: boolean,
  navigation: PersonNavigation | null,
): BackAction {
  const asksToLeave =
    ENTRY_SCREENS.has(state.name) ||
    isMenuTarget(state.name, navigation) ||
    state.name === 'tab.home' ||
    state.name === 'tab.selectSchedulingOutlet' ||
    (state.name === 'tab.outletSchedule' && !showBackButton) ||
    state.root === true;
  if (asksToLeave) return 'ask to leave';
  return CLOCK_SCREENS.has(state.name) ? 'open home' : 'step back';
}

function isMenuTarget(name: string, navigation: PersonNavigation | null): boolean {
  const links = (navigation?.actionGroups ?? []).flatMap((group) =>
    (group.actions ?? []).map((action) => action.appLink),
  );
  return (
    links.includes(name) ||
    (name === EQUIPMENT_CHECKS && links.includes(EQUIPMENT_CHECKS_OF_ANY_AREA))
  );
}

/** The hardware back button, and the step back that the title bar offers too. */
@Injectable({ providedIn: 'root' })
export class BackButton {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly history = inject(NavigationHistory);
  private readonly controls = inject(FrameControls);
  private readonly dialogs = inject(Dialogs);
  private readonly lifecycle = inject(AppLifecycle);
  private asking = false;

  /** What lies over a screen goes first: with the screen, all that was typed there would go too. */
  pressed(): void {
    if (closeTopOverlay(this.dialogs.busy())) return;
    const shown = this.states.get(this.history.current()?.name ?? '') ?? this.states.current;
    const action = backActionOn(
      shown as ScreenState,
      this.controls.showBackButton(),
      this.storedNavigation(),
    );
    const ownAction = this.controls.backAction();
    if (action === 'ask to leave' && !ownAction) void this.exit();
    // They may speak of the form beneath, which could not be saved: whoever wants to close them must not lose it.
    else if (this.dialogs.awaitsAnswer()) return;
    else if (ownAction) ownAction();
    else if (action === 'open home') void this.states.go('tab.home');
    else void this.goBack();
  }

  async exit(): Promise<void> {
    if (this.asking) return;
    this.asking = true;
    const leave = await this.dialogs.confirm(
      { title: 'Exit application', text: 'Are you sure you want to leave application?' },
      { no: 'Cancel', yes: 'Leave' },
    );
    this.asking = false;
    if (leave) this.lifecycle.exit();
  }

  /** One step back in the history, never onto the supplier-document editor. */
  async goBack(): Promise<void> {
    if (this.history.backView()?.name === DOCUMENT_EDITOR) this.history.removeBackView();
    const target = this.history.backView();
    const step = this.history.goBack();
    // The screen that is entered next shows the button again if it needs one. Somebody may be asked before that, and stay.
    if (!target || this.states.transition) this.controls.showBackButton.set(false);
    try {
      await step;
    } catch {
      this.openPreviousState(target?.name);
    }
  }

  private openPreviousState(failed: string | undefined): void {
    const name = this.history.previousState();
    if (name === DOCUMENT_EDITOR) void this.states.go('tab.supplierMgmtActions');
    else if (name && name !== failed) void this.states.go(name, this.history.previousParams());
  }

  private storedNavigation(): PersonNavigation | null {
    const stored = this.storage.getObject<unknown>('navigation');
    return stored && typeof stored === 'object' ? (stored as PersonNavigation) : null;
  }
}
