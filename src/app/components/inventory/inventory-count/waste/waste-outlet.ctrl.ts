/*
 * Shows the outlets under a translated title and, once one is picked, stores it in OutletChoice
 * and moves on to the waste counts. The transition carries no parameter, so the shared service is
 * what holds the picked outlet.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletList } from '../../../../domain/outlets/outlet-list';

/** Chooses the outlet whose waste counts are to be seen. */
@Component({
  selector: 'waste-outlet',
  imports: [FrameTitle, IonContent, LocalizationTranslatePipe, OutletList],
  template: `
    <ng-container *frameTitle>Select {{ 'OUTLET' | localizationTranslate }}</ng-container>
    <ion-content>
      <div class="column">
        <outlet-list (chosen)="setCurrentCompanyId($event)" />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WasteOutletCtrl {
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);

  protected setCurrentCompanyId(outletId: string): void {
    // The choice is stored before the transition starts, so that the next screen can already read
    // it when it is created.
    this.outlets.choose(outletId);
    void this.states.go('tab.wasteCount');
  }
}
