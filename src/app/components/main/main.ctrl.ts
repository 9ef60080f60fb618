import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MenuController } from '@ionic/angular/menu-controller';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  chevronBackOutline,
  chevronForwardOutline,
  homeOutline,
  logOutOutline,
  notificationsOutline,
  settingsOutline,
} from 'ionicons/icons';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { guardFromDoubleTap } from '../../core/dialogs/double-tap-guard';
import { EventBus, listen } from '../../core/event-bus';
import { BackButton } from '../../core/frame/back-button';
import { Frame } from '../../core/frame/frame';
import { MenuButton } from '../../core/frame/menu-button';
import { TitleBar } from '../../core/frame/title-bar';
import { type ActionGroup, NavigationService } from '../../core/menu/navigation.service';
import { AfterEnter, FrameControls } from '../../core/navigation/after-enter';
import { AppLinks } from '../../core/navigation/app-link';
import { ScreenArea } from '../../core/navigation/screen-area';
import { OutletForms } from '../../core/navigation/leave-question';
import {
  leavesScreenInPlace,
  type ScreenMoments,
  type ScreenState,
} from '../../core/navigation/screen-state';
import { startScreenFor } from '../../core/navigation/start-screen';
import { HandBack } from '../../core/session/hand-back';
import { SignOut } from '../../core/session/sign-out';
import { personWithPin } from '../../core/session/stored-session';
import { ApplicationVersion } from '../../core/startup/application-version';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import { CurrentOutlet } from '../../domain/outlets/current-outlet';
import { OutletSelect } from '../../domain/outlets/outlet-select';
import { AutoConnectPrinterService } from '../../domain/printing/auto-connect-printer.service';
import { groupActions, menuGroups } from './side-menu';

addIcons({
  arrowBackOutline,
  chevronBackOutline,
  chevronForwardOutline,
  homeOutline,
  logOutOutline,
  notificationsOutline,
  settingsOutline,
});

const EQUIPMENT_CHECKS = 'tab.haccpEquipCheckList';

/** The frame around every manager screen: side menu, title bar, content area and home button. */
@Component({
  selector: 'main-frame',
  imports: [
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonMenu,
    IonTitle,
    IonToolbar,
    LocalizationTranslatePipe,
    MenuButton,
    NgTemplateOutlet,
    OutletSelect,
    ScreenArea,
  ],
  providers: [Frame, TitleBar],
  templateUrl: './layout.view.html',
  styleUrl: './layout.view.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainController implements ScreenMoments {
  private readonly storage = inject(LocalStorageService);
  private readonly navigationService = inject(NavigationService);
  private readonly currentOutlet = inject(CurrentOutlet);
  private readonly events = inject(EventBus);
  private readonly printer = inject(AutoConnectPrinterService);
  private readonly links = inject(AppLinks);
  private readonly backButton = inject(BackButton);
  private readonly signOut = inject(SignOut);
  private readonly handBack = inject(HandBack);
  private readonly states = inject(StateService);
  private readonly sideMenu = inject(AfterEnter);
  private readonly menu = inject(MenuController);
  private readonly outletForms = inject(OutletForms);
  private readonly menuContent = viewChild<IonContent>('menuContent');
  private readonly user = this.storage.getObject<Partial<UserInfo> | null>('userInfo');

  protected readonly frame = inject(Frame);
  protected readonly titleBar = inject(TitleBar);
  protected readonly controls = inject(FrameControls);
  protected readonly appVersion = ApplicationVersion;
  protected readonly allowedCompanies = this.user?.allowedCompanies ?? [];

  protected readonly groups = computed(() => menuGroups(this.navigationService.navigation()));
  /** The group whose sub-list the menu shows in place of its main list. */
  protected readonly activeGroup = signal<ActionGroup | null>(null);
  protected readonly subMenuActions = computed(() => groupActions(this.activeGroup()));

  constructor() {
    this.controls.showBackButton.set(false);
    listen('notifications-update', () => void this.frame.countUnread());
    listen('add-new-notification', () => this.frame.messageArrived());
    listen('companyChangedChild', () => {
      this.frame.readOutlet();
      this.printer.autoConnect('company');
    });
  }

  /** After a reload at an address without a screen there is none before to go on with. */
  afterEnter(): void {
    if (leavesScreenInPlace(this.states.current as ScreenState)) {
      void this.states.go(startScreenFor(this.user?.userRoles));
    }
  }

  /** Each time a screen shows in the content area, so that menu and badge follow the server. */
  protected screenEntered(): void {
    this.sideMenu.getSideMenuConfig();
    this.frame.readDisplayName();
    const personId = this.storage.get('currentPersonId') ?? '';
    this.navigationService.navigationPromise(personId).catch(() => undefined);
    void this.frame.countUnread();
  }

  protected openSubMenu(group: ActionGroup): void {
    if (!group.actions?.length) return;
    this.activeGroup.set(group);
    guardFromDoubleTap();
    this.keepFocus();
    void this.menuContent()?.scrollToTop();
  }

  protected closeSubMenu(): void {
    this.activeGroup.set(null);
    guardFromDoubleTap();
  }

  /** The entry that was pressed goes: without a focus in the menu, Tab would miss those that come. */
  protected keepFocus(): void {
    void this.menu.get().then((menu) => menu?.focus());
  }

  protected menuClose(): void {
    void this.menu.close();
  }

  protected gotoPage(link: string | null | undefined): void {
    // The service may attach parameters that this list does not take.
    if (link?.includes(EQUIPMENT_CHECKS)) this.links.open(EQUIPMENT_CHECKS);
    else this.links.open(link === 'ods' ? 'tab.ods' : link);
  }

  /** Also on home itself, which is then opened anew: what could not be loaded gets another chance. */
  protected goHome(): void {
    void this.states.go('tab.home', {}, { reload: 'tab.home' });
  }

  protected async setCurrentCompany(companyId: string): Promise<void> {
    if (!(await this.outletForms.mayEnd())) return;
    this.storage.set('currentCompanyId', companyId);
    this.frame.readOutlet();
    this.currentOutlet.currentCompanyId.set(companyId);
    this.events.emit('companyChanged', companyId);
    this.printer.autoConnect('company');
  }

  protected goBack(): void {
    void this.backButton.goBack();
  }

  /** Whoever came with a PIN ends their visit: the staff after them go on clocking at the tablet. */
  protected goToLogin(): void {
    if (personWithPin(this.storage)) this.handBack.start();
    else this.signOut.run();
  }
}
