/*
 * Shows the appliances of one area with their latest check, and leads to a new check or to the
 * history of an appliance. Entering the screen or changing the outlet starts two independent
 * tasks: one loads areas, clears out old checks and then loads the appliances of the chosen area,
 * the other decides whether to offer a download. Data stored for the current outlet repeat only
 * the first task. The outlet id and the area chosen last live in local storage, so they outlast
 * the screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, syncOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { LoadedList } from '../../../core/async/loaded-list';
import { isTrue, numberIn } from '../../../core/database/rows';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { LongList } from '../../../core/widgets/long-list';
import { inOrderOf } from '../../../core/format/in-order-of';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import type { Area } from '../../../domain/haccp/haccp-tables';
import { CheckRow } from '../check-row';
import { HaccpCommonService } from '../haccp-common.service';
import { LocalChecksBanner } from '../local-checks-banner';
import { WaitingChecks } from '../waiting-checks';
import { type CheckedEquipment, EquipmentChecks } from './equipment-checks';

addIcons({ informationCircleOutline, syncOutline });

/** Setting of an outlet, and the key of its value read last. */
const SETUP_LEVEL = 'HACCP_EQUIPMENT_SETUP_AT_LEVEL';
/** The area chosen last, whatever its outlet. */
const AREA = 'currentAreaId';

/** The appliances of one area, each with its latest temperature. */
@Component({
  selector: 'equipment-check-list',
  imports: [
    CheckRow,
    ChoiceField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonList,
    LoadingImage,
    LocalChecksBanner,
    LocalizationTranslatePipe,
    LongList,
    MomentFormatPipe,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './equipment-check-list.view.html',
  styleUrl: './equipment-check-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPEquipCheckListCtrl implements ScreenMoments {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checks = inject(EquipmentChecks);
  private readonly common = inject(HaccpCommonService);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly levelReads = new LatestRun();

  protected readonly waiting = inject(WaitingChecks);
  protected readonly search = new ListSearch('Search equipment, date, action, etc.');
  protected readonly haccpAreas = new LoadedList<Area>();
  /**
   * Sorts a copy. The loaded entries keep their stored order, on which areaToShow relies for its
   * fallback.
   */
  protected readonly areasByName = computed(() =>
    this.haccpAreas.entries()?.toSorted(inOrderOf(({ name }) => name)),
  );
  protected readonly selectedArea = signal<string | null>(null);
  protected readonly equipments = new LoadedList<CheckedEquipment>();
  /**
   * Recomputed when the appliances or the search text change. Before anything is loaded it is an
   * empty list.
   */
  protected readonly found = computed(() =>
    matching(this.equipments.entries() ?? [], this.search.text()),
  );

  /**
   * Held as members because a template can reach only what belongs to its component.
   */
  protected readonly isTrue = isTrue;
  protected readonly numberIn = numberIn;

  constructor() {
    listen('companyChanged', () => this.showOutlet());
    listen('haccpDataStored', (outletId) => {
      // A download may finish after the user has moved to another outlet, and its data then do not
      // concern this screen.
      if (outletId === this.outletId()) void this.loadData();
    });
  }

  beforeEnter(): void {
    // A record with the area's id or without it, the text "undefined" of menu links, or nothing.
    const asked = this.here.params['haccpAreaId'] as { value?: string | null } | null | undefined;
    // Only a record with a filled value changes the remembered area. For null the optional
    // chaining gives undefined, and so does reading value from the text "undefined", so the area
    // chosen last stays in force.
    if (asked?.value) this.storage.set(AREA, asked.value);
    this.showOutlet();
  }

  protected async getEquipChecksByArea(areaId: string | null): Promise<void> {
    this.selectedArea.set(areaId);
    // Leaves the remembered area untouched, so visiting an outlet without areas does not lose the
    // choice made in the previous one.
    if (!areaId) return this.equipments.clear();
    this.storage.set(AREA, areaId);
    const outletId = this.outletId();
    // Area "stores" of outlet 7 gives "7 stores". With the outlet in the key, equal area ids in
    // two outlets are not taken for the same list.
    const owner = `${outletId} ${areaId}`;
    const request = () => this.checks.getEquipment(outletId, areaId);
    if (!(await this.equipments.load(owner, request))) this.sayNotRead();
  }

  protected syncDataWarning(): void {
    void this.common.syncDataWarning();
  }

  protected uploadAllChecks(): void {
    void this.waiting.uploadAllChecks(this.outletId());
  }

  protected addNewEquipCheck(item: CheckedEquipment): void {
    void this.states.go('tab.haccpNewEquipCheck', parametersOf(item));
  }

  protected viewEquipCheckHistory(item: CheckedEquipment): void {
    void this.states.go('tab.haccpEquipCheckHistory', parametersOf(item));
  }

  private showOutlet(): void {
    void this.loadData();
    void this.checkSync();
  }

  private async loadData(): Promise<void> {
    const outletId = this.outletId();
    void this.waiting.refresh();
    const isRead = await this.haccpAreas.load(outletId, async () => {
      // Comes first because getAreas also creates the tables that the clean-up needs.
      const areas = await this.checks.getAreas(outletId);
      // Awaited so that the old checks are gone before the appliances are read with their latest
      // check. A failed clean-up is ignored, since the areas can be shown without it.
      await this.checks.removeOldChecks(outletId).catch(() => undefined);
      return areas;
    });
    if (!isRead) return this.sayNotRead();
    // Runs only after the areas are there, because the remembered area must be found among them
    // before it is used.
    await this.getEquipChecksByArea(this.areaToShow(this.haccpAreas.entries() ?? []));
  }

  /** The one chosen last, if it is of this outlet. */
  private areaToShow(areas: readonly Area[]): string | null {
    const chosenLast = this.storage.get(AREA);
    // If "bar" is remembered and the outlet has it, "bar" is shown. If "elsewhere" is remembered,
    // the first area in stored order is taken, and null if there are none.
    return (areas.find(({ id }) => id === chosenLast) ?? areas[0])?.id ?? null;
  }

  /** Once in a run, and again when appliances are set up at another level, the outlet's data are looked at. */
  private async checkSync(): Promise<void> {
    const isLatest = this.levelReads.start();
    const setting = await this.settings
      .getSettingPromise(this.outletId(), SETUP_LEVEL, 'SIMPLE')
      .catch(() => null);
    // The answer may come after a newer reading has started or the screen has been left. It must
    // then neither store its level nor open a dialog.
    if (!isLatest() || !this.here.shown()) return;
    const level = String(setting?.value ?? '');
    // With OUTLET stored and CORPORATE read, the sync mark is cleared first, so that the check
    // below leads to a new offer. A first reading, with nothing stored, takes the same path.
    if (level && level !== this.storage.get(SETUP_LEVEL)) {
      this.common.clearSync();
      this.storage.set(SETUP_LEVEL, level);
    }
    if (!this.common.checkSync()) void this.common.prepSync();
  }

  private sayNotRead(): void {
    void this.dialogs.alert(errorPopup('Error retrieving local checks. Please try again later.'));
  }

  /**
   * Read from storage at every call, so that work begun after a change of outlet uses the new id.
   */
  private outletId(): string {
    return this.storage.get('currentCompanyId') ?? '';
  }
}

/**
 * The names must match the parameters declared by the states of the edit and history screens.
 */
function parametersOf({ id, name, haccp_area_id }: CheckedEquipment) {
  return { equipId: id, equipName: name, haccpAreaId: haccp_area_id };
}
