import { inject, Injectable, signal } from '@angular/core';
import { ProductLocationsClient } from '../../../../../common/inventory/product-locations.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { PassDataService } from '../../../../core/navigation/hand-over';
import { handedName } from './handed-location';

/** What the location is called that a screen is about. */
@Injectable()
export class LocationName {
  private readonly handOver = inject(PassDataService);
  private readonly client = inject(ProductLocationsClient);
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly name = signal('');
  readonly shown = this.name.asReadonly();

  /** A reload loses what was handed over: then the service tells. */
  async find(): Promise<void> {
    const [companyId, locationId] = [this.params['companyId'], this.params['locationId']].map(
      String,
    );
    this.name.update((name) => handedName(this.handOver, locationId) || name);
    if (this.name()) return;
    const locations = await this.client.locations(companyId).catch(() => []);
    const found = locations.find(({ id }) => id === locationId);
    this.name.update((name) => name || (found?.name ?? ''));
  }
}
