/*
 * Shows the gross profit graph above a field that picks which outlets count. The choice lives in
 * an OutletFilterService that this component provides, so the parts inside it can inject the same
 * one, and it ends with the screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { ChoiceField } from '../../app/core/widgets/fields/choice-field';
import { GPController } from './gp.ctrl';
import { OutletFilterService } from './outlet-filter.service';

/** The gross profit of some outlets, or of all, with their choice below. */
@Component({
  selector: 'inventory-dash',
  imports: [ChoiceField, FrameTitle, GPController, IonContent],
  providers: [OutletFilterService],
  template: `
    <ng-container *frameTitle>Inventory Summary</ng-container>
    <ion-content>
      <div class="column">
        <gross-profit-graph />
        <h2>Company Filter</h2>
        <choice-field
          label="SHOW"
          text="display"
          [options]="filter.filterOptions()"
          [value]="filter.selectedFilterOption()?.id"
          (chosen)="show($event)"
        />
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      max-width: 950px;
      --chart-height: 250px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryDashController {
  protected readonly filter = inject(OutletFilterService);

  /**
   * The field hands back just an id, so the whole option is looked up before it is stored.
   */
  protected show(optionId: string): void {
    const option = this.filter.filterOptions().find(({ id }) => id === optionId);
    // An id that matches no option stores undefined, and isCompanyAllowed then lets every outlet
    // through.
    this.filter.selectedFilterOption.set(option);
  }
}
