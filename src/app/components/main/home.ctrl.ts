import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { ServerHttp } from '../../../common/http/server-http';
import { NotificationBannerService } from '../../../common/notifications/notification-banner.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { type NavigationAction, NavigationService } from '../../core/menu/navigation.service';
import { KeptScreens } from '../../core/navigation/kept-screens';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import type { ScreenMoments } from '../../core/navigation/screen-state';
import { ServerService } from '../../core/server/server.service';
import { KioskMode } from '../../core/session/kiosk-mode';
import { QuickLinkRecord, QuickLinkRecords } from '../../core/session/quick-link-record';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import { InterfaceText } from '../../core/vocabulary/interface-text.service';
import { localizationTranslate } from '../../core/vocabulary/localization-translate.pipe';
import { ActionTiles } from '../../core/widgets/action-tiles/action-tiles';
import { type Banner, closedBanners, KqToaster } from '../../core/widgets/kq-toaster/kq-toaster';
import { LoadingImage } from '../../core/widgets/loading/loading-image';
import { NotLoaded } from '../../core/widgets/not-loaded';
import { LastBanners, openBanners } from './home-banners';
import { HomeDuties } from './home-duties';

addIcons({ informationCircleOutline });

/** Milliseconds that the tiles wait for a person's first banners. */
const BANNERS_FIRST = 1000;

type QuickLinkRows = QuickLinkRecord['quickLinkRows'];

interface PermissionAnswer {
  userId: string;
  permission?: unknown;
}

/** The start screen: the person's quick links and notification banners. */
@Component({
  selector: 'home-screen',
  imports: [ActionTiles, IonContent, IonIcon, KqToaster, LoadingImage, NotLoaded],
  templateUrl: './tab-home.view.html',
  styles: `
    .whole-width {
      max-width: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCtrl implements ScreenMoments {
  private readonly storage = inject(LocalStorageService);
  private readonly vocabulary = inject(AppTranslateService);
  private readonly records = inject(QuickLinkRecords);
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly notifications = inject(NotificationBannerService);
  private readonly lastBanners = inject(LastBanners);
  private readonly dialogs = inject(Dialogs);
  private readonly history = inject(NavigationHistory);
  private readonly keptScreens = inject(KeptScreens);
  private readonly personId = this.storage.get('currentPersonId');

  protected readonly navigation = inject(NavigationService);
  protected readonly texts = inject(InterfaceText).texts;
  /** It has a tile for each member of staff. */
  protected readonly isSharedTablet = inject(KioskMode).km;
  /** Above the tiles: what was there before them. */
  protected readonly toastOption = signal<readonly Banner[]>([]);
  /** Below them: what came later, for no tile may move under a finger. At the next opening it is above. */
  protected readonly lateBanners = signal<readonly Banner[]>([]);
  private readonly awaitsBanners = signal(false);

  /** Null when the service holds no permissions for the person, undefined until that is known. */
  private readonly quickLinkRows = signal<QuickLinkRows | null | undefined>(undefined);

  protected readonly tiles = computed(() =>
    (this.navigation.quickLinks() ?? [])
      .map((row) => row.map((action) => (action?.appIcon ? this.inOwnWords(action) : undefined)))
      .filter((row) => row.some((action) => action)),
  );

  protected readonly loading = computed(
    () => this.awaitsBanners() || (!this.navigation.navigation() && !this.navigation.quickLinks()),
  );

  protected readonly hasNoQuickLinks = computed(() =>
    this.navigation.quickLinks() ? this.tiles().length === 0 : this.quickLinkRows() === null,
  );

  constructor() {
    this.navigation.loadNavigation();
    inject(HomeDuties).start();
  }

  beforeEnter(): void {
    const held = this.records.current();
    if (held && held.userId === this.personId) this.quickLinkRows.set(held.quickLinkRows);
    else void this.readQuickLinkRecord();
    if (this.personId) void this.loadBanners(this.personId);
  }

  afterEnter(): void {
    // The history learns of a screen after it has been placed.
    this.history.clear();
    this.keptScreens.discardAll();
  }

  private async readQuickLinkRecord(): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    try {
      const url = `${this.server.getServerURL()}security/permission`;
      // The overlay must not lock the app for as long as a weak connection hangs.
      const options = { params: { personId: this.personId }, timeout: 10_000 };
      const { data } = await this.http.get<PermissionAnswer | null>(url, options);
      if (!this.isCurrentPerson()) return;
      const record = data?.permission ? new QuickLinkRecord(data.userId, data.permission) : null;
      if (record) this.records.current.set(record);
      this.quickLinkRows.set(record?.quickLinkRows ?? null);
    } catch {
      if (this.isCurrentPerson()) this.records.current.set(null);
      this.quickLinkRows.set([]);
    } finally {
      hideLoading();
    }
  }

  private async loadBanners(personId: string): Promise<void> {
    if (this.lastBanners.personId === personId) {
      this.toastOption.set(this.openBanners());
    } else {
      this.awaitsBanners.set(true);
      setTimeout(() => this.awaitsBanners.set(false), BANNERS_FIRST);
    }
    const reply = await this.notifications
      .getUserNotificationBanner(personId, 'QUORVANE_APP')
      .catch(() => null);
    this.lastBanners.personId = personId;
    this.lastBanners.banners = reply?.data;
    this.placeBanners(this.openBanners());
    this.awaitsBanners.set(false);
  }

  private placeBanners(banners: readonly Banner[]): void {
    if (this.loading() || !this.tiles().length) return this.toastOption.set(banners);
    const placed = new Set(this.toastOption().map(({ id }) => id));
    this.lateBanners.set(banners.filter(({ id }) => !placed.has(id)));
  }

  private openBanners(): Banner[] {
    return openBanners(this.lastBanners.banners, closedBanners(this.storage));
  }

  private isCurrentPerson(): boolean {
    return this.storage.get('currentPersonId') === this.personId;
  }

  private inOwnWords(action: NavigationAction): NavigationAction {
    const words = this.vocabulary.translations();
    return { ...action, name: localizationTranslate(words, action.name, 'sentence') };
  }
}
