import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../app/core/vocabulary/localization-translate.pipe';
import { OutletList } from '../../../app/domain/outlets/outlet-list';
import { AccountOutletsCtrl } from '../accounts/account-outlets.ctrl';

/** Chooses the outlet whose cash sheets are to be seen. No state leads here: the list has a choice of its own. */
@Component({
  selector: 'cash-sheet-outlets',
  imports: [FrameTitle, IonContent, LocalizationTranslatePipe, OutletList],
  templateUrl: '../accounts/account-outlets.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashSheetOutletsCtrl extends AccountOutletsCtrl {
  protected override readonly target = 'tab.cashSheets';
}
