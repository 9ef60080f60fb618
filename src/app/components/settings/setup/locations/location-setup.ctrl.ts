import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, chevronForwardOutline, locationOutline } from 'ionicons/icons';
import {
  type LocationRecord,
  ProductLocationsClient,
} from '../../../../../common/inventory/product-locations.service';
import { locationService } from '../../../../../common/resources';
import { isRefused } from '../../../../../common/transactions/transaction-records';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { PassDataService } from '../../../../core/navigation/hand-over';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { SendOnce } from '../../../../core/server/send-once';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { NgEnter } from '../../../../core/widgets/enter-key.directive';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import { handLocation } from './handed-location';
import { notDeleted, toDelete } from './location-popups';

addIcons({ addOutline, chevronForwardOutline, locationOutline });

/** The stock locations of an outlet. */
@Component({
  selector: 'location-setup',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    LongList,
    NgEnter,
    NotLoaded,
    OutletSelect,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './location-setup.view.html',
  styleUrls: ['../setup-lists.css', './location-setup.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LocationSetupCtrl implements ScreenMoments {
  private readonly outlets = inject(OutletChoice);
  private readonly resource = inject(locationService);
  private readonly client = inject(ProductLocationsClient);
  private readonly sendOnce = inject(SendOnce);
  private readonly handOver = inject(PassDataService);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly deleteRight = inject(UserPermission).isAllowed(
    'CAN_DELETE_NON_EMPTY_STOCK_LOCATIONS',
  );

  protected readonly allowedOutlets = this.outlets.allowed();
  protected readonly companyId = signal<string | null>(null);
  protected readonly list = new LoadedList<LocationRecord>();
  protected readonly locations = computed(() =>
    this.list.entries()?.toSorted(inOrderOf(({ name }) => name)),
  );
  protected readonly isAdding = signal(false);
  protected readonly newName = signal('');

  constructor() {
    askAboutChanges(() => ({ name: this.isAdding() && this.newName().trim() }));
  }

  left(): void {
    this.newName.set('');
  }

  beforeEnter(): void {
    // Another screen may have changed the outlet.
    const current = this.outlets.current() ?? '';
    if (current === this.companyId()) return;
    this.companyId.set(current);
    void this.activate();
  }

  protected async activate(): Promise<void> {
    const companyId = this.companyId() ?? '';
    await this.work.read(() => this.list.load(companyId, () => this.read(companyId)));
  }

  protected setCurrentCompanyId(companyId: string): void {
    this.companyId.set(companyId);
    this.outlets.choose(companyId);
    void this.activate();
  }

  protected async addLocation(): Promise<void> {
    const name = this.newName().trim();
    if (!name) {
      const text = 'Please enter a location name.';
      return this.dialogs.alert({ title: 'Cannot Add Location', text });
    }
    const companyId = this.companyId() ?? '';
    const isAdded = await this.work.change(() => this.add(companyId, name), {
      title: 'Error Adding Location',
      text: 'Please try again.',
    });
    if (!isAdded) return;
    // The second tap of a double one would miss the name.
    guardFromDoubleTap();
    this.newName.set('');
    await this.activate();
  }

  protected goToInventory(location: LocationRecord): void {
    handLocation(this.handOver, location);
    const params = { companyId: this.companyId(), locationId: location.id };
    void this.states.go('tab.inventorySetup', params);
  }

  protected async deleteLocation(location: LocationRecord): Promise<void> {
    const { allowed } = this.deleteRight.value();
    const answers = { no: 'Cancel', yes: 'Delete', destructive: true };
    const confirmed = await this.dialogs.confirm(toDelete(location.name, allowed), answers);
    if (!confirmed) return this.activate();
    const companyId = this.companyId() ?? '';
    const failure = await this.work.cover(async () => {
      const failure = await this.client.deleteLocation(companyId, location.id).then(
        (answer) => (isRefused(answer) ? 'refused' : null),
        () => 'failed' as const,
      );
      await this.activate();
      return failure;
    });
    // The answer alone may have been lost.
    if (!failure || this.isGone(location)) return;
    const popup = notDeleted(location.name, failure, allowed);
    void this.dialogs.alert(popup);
  }

  private async add(companyId: string, name: string): Promise<void> {
    const before = await this.read(companyId);
    // A stored one cannot be renamed: under another name it is not this one.
    await this.sendOnce.send(`stock location ${name} of ${companyId}`, {
      mark: { known: before.map(({ id }) => id) },
      find: async ({ known }) =>
        before.find((its) => its.name === name && !known.includes(its.id)) ?? null,
      post: async (stored) => {
        if (!stored) await this.resource.save({ id: null, name, code: name, companyId });
        return { isSaved: true };
      },
    });
  }

  private isGone(location: LocationRecord): boolean {
    return !this.list.failed() && !this.list.entries()?.some(({ id }) => id === location.id);
  }

  private async read(companyId: string): Promise<LocationRecord[]> {
    return (await this.resource.query({ companyId })) as unknown as LocationRecord[];
  }
}
