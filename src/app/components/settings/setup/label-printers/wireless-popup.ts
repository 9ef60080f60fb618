import { ChangeDetectionStrategy, Component } from '@angular/core';
import { WirelessForm } from './wireless-form';

/** The network settings of a printer that is in use. Printers know one kind of security. */
@Component({
  selector: 'wireless-popup',
  imports: [WirelessForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <wireless-form mark="*" />
    <p>Security: WPA2</p>
  `,
})
export class WirelessPopup {}
