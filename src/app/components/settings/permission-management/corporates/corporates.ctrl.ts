/*
 * Lists corporates and leads from a row to the view or edit screen of its corporate, and from the
 * plus to the screen for a new one. The constructor starts the first read, its result lands in the
 * `corporates` list, and the template hands that list on together with the functions that make
 * each row's title, note and actions. The title bar buttons and the list are given the same
 * `search` object, which is how the two stay in step. When the list asks to be read again, the
 * same `load()` runs as at the start.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import type { CorporateSummary } from '../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { AppTranslateService } from '../../../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../../../core/vocabulary/localization-translate.pipe';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { ListButtons } from '../list-buttons';
import { type ListAction, SearchedList } from '../searched-list';

// Registers the icon under its name; the Info action below refers to it by the text
// 'information-circle-outline'.
addIcons({ informationCircleOutline });

/** The corporates that the signed-in person may administer. */
@Component({
  selector: 'corporate-list',
  imports: [FrameEnd, FrameTitle, IonContent, ListButtons, SearchedList],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Corporates</ng-container>
    <list-buttons *frameEnd what="Corporate" [search]="search" (add)="addCorporate()" />
    <ion-content>
      <searched-list
        what="corporates"
        [list]="corporates"
        [search]="search"
        [title]="nameOf"
        [note]="sizeOf"
        [actions]="actions"
        (again)="load()"
      />
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporatesController {
  private readonly client = inject(SecurityManagerService);
  private readonly vocabulary = inject(AppTranslateService).translations;
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);

  protected readonly search = new ListSearch('Search corporates');
  protected readonly corporates = new LoadedList<CorporateSummary>();
  protected readonly actions: readonly ListAction<CorporateSummary>[] = [
    {
      label: 'Info',
      icon: 'information-circle-outline',
      color: 'medium',
      run: ({ id }) => this.states.go('tab.corporate_view', { id }),
    },
    { label: 'Edit', run: ({ id }) => this.states.go('tab.corporate_edit', { id }) },
  ];
  protected readonly nameOf = ({ description }: CorporateSummary) => description;
  /**
   * A count of null or undefined gives an empty note, but 0 still gives one, since `== null` does
   * not match 0. With 3 outlets and the word "Outlet" the note reads "3 Outlets": the plural is a
   * plain "s" after the translated word.
   */
  protected readonly sizeOf = ({ numberOfOutlets }: CorporateSummary) =>
    numberOfOutlets == null
      ? ''
      : `${numberOfOutlets} ${localizationTranslate(this.vocabulary(), 'OUTLET')}s`;

  constructor() {
    // A constructor can't wait, so the read runs on while the screen is already being drawn.
    void this.load();
  }

  protected async load(): Promise<void> {
    const read = () => this.client.getAllAllowedCorporates();
    await this.work.read(() => this.corporates.load('mine', read));
  }

  protected addCorporate(): void {
    void this.states.go('tab.corporate_new');
  }
}
