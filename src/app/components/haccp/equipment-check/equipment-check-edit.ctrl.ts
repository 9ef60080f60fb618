/*
 * Measures one appliance with a thermometer, stores the check on the device and returns to the
 * list of checks. `LimitCheck` runs the steps, and the class hands it what differs for equipment:
 * how to find the limit, how to store the check and where to go afterwards. The appliance's id and
 * name come from the params of the current screen.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { ProbePicker } from '../../../domain/probes/probe-picker';
import { TemperatureField } from '../../../domain/probes/temperature-field';
import { LimitCheck } from '../limit-check';
import { EquipmentChecks } from './equipment-checks';

// Runs once when the module loads, so that the template can name the icon.
addIcons({ checkmarkOutline });

/** Takes the temperature of an appliance. */
@Component({
  selector: 'equipment-check-edit',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    ProbePicker,
    TemperatureField,
  ],
  templateUrl: './equipment-check-edit.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPEquipCheckEditCtrl {
  private readonly checks = inject(EquipmentChecks);
  private readonly store = inject(HACCPService);
  private readonly states = inject(StateService);
  /**
   * Has to stand above `check`, whose initializer passes this signal on. The signal itself is
   * passed and not read, because a required child throws when read before the view exists.
   */
  private readonly probe = viewChild.required(ProbePicker);

  protected readonly item = inject(CURRENT_SCREEN).params as { equipId: string; equipName: string };
  protected readonly check = new LimitCheck({
    measures: 'equipment',
    probe: this.probe,
    // The outlet is an argument, so the limit is looked up for the outlet that the check is made
    // in.
    limitId: (outletId) => this.checks.getLimitId(outletId, this.item.equipId),
    store: (check) =>
      this.store.addEquipCheck({
        ...check,
        id: `${this.item.equipId.slice(-6)}${check.startTime % 1_000_000}`,
        equipmentItemID: this.item.equipId,
        equipmentItemName: this.item.equipName,
      }),
    // 'replace' puts the list in the place of this page in the browser's history, so going back
    // does not open the finished check again.
    leave: () => {
      const areaShownLast = { haccpAreaId: { value: '' } };
      void this.states.go('tab.haccpEquipCheckList', areaShownLast, { location: 'replace' });
    },
  });
}
