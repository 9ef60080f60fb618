import { Injectable } from '@angular/core';
import { CountLinks } from '../list/count-list-links';

/** Opens counts in the count editor's waste mode. */
@Injectable({ providedIn: 'root' })
export class WasteCountLinks extends CountLinks {
  protected override readonly editor = 'tab.inventoryCountWasteEdit';
}
