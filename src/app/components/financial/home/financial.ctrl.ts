import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../core/frame/title-bar';
import { withStateName } from '../../../core/menu/action-rows';
import { type NavigationAction, NavigationService } from '../../../core/menu/navigation.service';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { AppTranslateService } from '../../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../../core/vocabulary/localization-translate.pipe';
import { AreaTiles } from '../../../core/widgets/action-tiles/area-tiles';

/** The start screen of the finance area: a tile for each finance action of the person. */
@Component({
  selector: 'financial-home',
  imports: [AreaTiles, FrameTitle, IonContent],
  templateUrl: './financial-home.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FinancialCtrl implements ScreenMoments {
  private readonly navigation = inject(NavigationService);
  private readonly vocabulary = inject(AppTranslateService);
  private readonly history = inject(NavigationHistory);

  protected readonly rows = computed(() =>
    (this.navigation.financialNav() ?? []).map((row) =>
      row.map((action) => action && withStateName(this.inOwnWords(action))),
    ),
  );

  afterEnter(): void {
    // Nothing leads back into a cash-up or a session that has ended here.
    this.history.clear();
  }

  /** Sales are called so everywhere. */
  private inOwnWords(action: NavigationAction): NavigationAction {
    if (!action.name || /sale/i.test(action.name)) return action;
    const words = this.vocabulary.translations();
    return { ...action, name: localizationTranslate(words, action.name, 'sentence') };
  }
}
