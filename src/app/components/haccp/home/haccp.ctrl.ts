/*
 * Shows the tiles and the outlet choice of food safety, and keeps both in step with the rest of
 * the app. A change of outlet arrives either from the page's own select or as a 'companyChanged'
 * event, and both end in `show`, which updates the signal, the temperature unit and the offer of
 * missing data. Tiles open their link directly, except the sign-off, which first asks whether the
 * server can be reached. Downloads and uploads are handed to shared services and not awaited here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { syncOutline } from 'ionicons/icons';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { type NavigationAction, NavigationService } from '../../../core/menu/navigation.service';
import { AppLinks } from '../../../core/navigation/app-link';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ServerService } from '../../../core/server/server.service';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ActionTiles } from '../../../core/widgets/action-tiles/action-tiles';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';
import { ProbeService } from '../../../domain/probes/probe.service';
import { HaccpCommonService } from '../haccp-common.service';
import { LocalChecksBanner } from '../local-checks-banner';
import { WaitingChecks } from '../waiting-checks';

addIcons({ syncOutline });

/** The start screen of food safety: a tile for each of the person's actions, and the way to download and upload. */
@Component({
  selector: 'haccp-home',
  imports: [
    ActionTiles,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LocalChecksBanner,
    LocalizationTranslatePipe,
    OutletSelect,
  ],
  templateUrl: './haccp-home.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPCtrl {
  private readonly navigation = inject(NavigationService);
  private readonly outlets = inject(OutletChoice);
  private readonly probes = inject(ProbeService);
  private readonly server = inject(ServerService);
  private readonly links = inject(AppLinks);
  private readonly dialogs = inject(Dialogs);
  private readonly common = inject(HaccpCommonService);
  private readonly here = inject(CURRENT_SCREEN);

  protected readonly waiting = inject(WaitingChecks);
  protected readonly allowedOutlets = this.outlets.allowed();
  protected readonly companyId = signal(this.outlets.current());
  /** Nothing until the navigation is known, so that no tile moves under a finger. */
  protected readonly rows = computed(() =>
    this.navigation.navigation() ? [...(this.navigation.haccpNav() ?? []), [SIGN_OFF]] : [],
  );
  /**
   * Compares by identity, so `rows` must hold the SIGN_OFF object itself. A copy of it would open
   * its link without the connection check.
   */
  protected readonly open = (action: NavigationAction) =>
    action === SIGN_OFF ? this.goToSignOff() : this.links.open(action.appLink);

  constructor() {
    this.navigation.loadNavigation();
    void this.waiting.refresh();
    // The first outlet does not pass through `show`, so its data are looked at here.
    void this.common.offerMissingData(this.companyId());
    listen('companyChanged', (outletId) => this.show(outletId));
  }

  /**
   * The choice comes first, because `show` sets the unit by the current outlet, not by the id it
   * is given.
   */
  protected setCurrentCompanyId(outletId: string): void {
    this.outlets.choose(outletId);
    this.show(outletId);
  }

  /**
   * Does not choose the outlet: a change that came from elsewhere is only followed, not announced
   * again. With quick changes, `offerMissingData` lets only the latest look lead to an offer.
   */
  private show(outletId: string): void {
    this.companyId.set(outletId);
    void this.probes.setMeasureUnitByCurrentCompany();
    void this.common.offerMissingData(outletId);
  }

  /**
   * Asks even when the device has everything, unlike `offerMissingData`, so people can fetch newer
   * data.
   */
  protected syncDataWarning(): void {
    void this.common.syncDataWarning(this.companyId());
  }

  protected uploadAllChecks(): void {
    void this.waiting.uploadAllChecks(this.companyId() ?? '');
  }

  private async goToSignOff(): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    const { connected } = await this.server.checkConnection();
    hideLoading();
    // People may have left while the connection was tested. Neither the alert nor the sign-off may
    // then appear over another screen.
    if (!this.here.shown()) return;
    if (!connected) return this.dialogs.alert(NOT_CONNECTED);
    const nothingChosen = { equipData: null, foodData: null, taskData: null };
    this.links.open(SIGN_OFF.appLink, { tab: 1, ...nothingChosen });
  }
}

/** Stands below the person's own actions, whoever they are. */
const SIGN_OFF = {
  name: 'Manager Sign-Off',
  appLink: 'tab.haccpMngCheckSignOff',
  appIcon: 'shield-checkmark-outline.svg',
};

const NOT_CONNECTED = {
  title: 'Poor Connection',
  text: 'Sign-off requires internet connection.\n\nPlease move to an area with better connection and try again.',
};
