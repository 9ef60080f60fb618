/*
 * Shows a single picture, whose file name comes from the item parameter of the address.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';

/** The picture that the address names. */
@Component({
  selector: 'view-message',
  template: '<img alt="" [src]="picture" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewMessage {
  /**
   * Encoding turns slashes and question marks into plain parts of the name, so the path stays
   * below img/.
   */
  protected readonly picture = `img/${encodeURIComponent(String(inject(CURRENT_SCREEN).params['item']))}.jpg`;
}
