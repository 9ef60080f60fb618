/*
 * Shows the outlets that a corporate's id from the route leads to, and opens the screens to edit
 * or add one. One `ListSearch` is shared by the buttons in the title bar and the list below, so
 * what is entered above filters what is shown there. Loading fills `outlets`, from which the title
 * is derived as well; navigation needs just the route's id and, for editing, the outlet's.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { CompanySummary } from '../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { ListButtons } from '../list-buttons';
import { type ListAction, SearchedList } from '../searched-list';

/** The outlets of a corporate. */
@Component({
  selector: 'corporate-view',
  imports: [FrameEnd, FrameTitle, IonContent, ListButtons, LocalizationTranslatePipe, SearchedList],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>{{ title() }}</ng-container>
    <list-buttons
      *frameEnd
      [what]="'OUTLET' | localizationTranslate"
      [search]="search"
      (add)="addOutlet()"
    />
    <ion-content>
      <searched-list
        [what]="('OUTLET' | localizationTranslate: 'lowercase') + 's'"
        [list]="outlets"
        [search]="search"
        [title]="nameOf"
        [note]="typeOf"
        [actions]="actions"
        (again)="load()"
      />
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateViewController {
  private readonly client = inject(SecurityManagerService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly corporateId = inject(CURRENT_SCREEN).params['id'] as string;

  protected readonly search = new ListSearch();
  protected readonly outlets = new LoadedList<CompanySummary>();
  /**
   * The corporate's code is taken from its first outlet, for example "HARBOUR". Before loading,
   * after a failure or with an empty list there is no first outlet, and the general title stands
   * in.
   */
  protected readonly title = computed(
    () => this.outlets.entries()?.[0]?.corporateCode ?? 'Corporate view',
  );
  protected readonly actions: readonly ListAction<CompanySummary>[] = [
    {
      label: 'Edit',
      // The row's `id` is the outlet's, so it travels as `companyId` beside the id of the
      // corporate.
      run: ({ id: companyId }) =>
        this.states.go('tab.company_edit', { corporateId: this.corporateId, companyId }),
    },
  ];
  /**
   * Passed to the list as a plain function, which works because it does not use `this`.
   */
  protected readonly nameOf = ({ name }: CompanySummary) => name;
  protected readonly typeOf = ({ companyTypeName }: CompanySummary) => companyTypeName;

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    // The same id serves as the key of the loaded list and in the request, so the two cannot drift
    // apart.
    const { corporateId } = this;
    const read = () => this.client.getAllAllowedCompanies(corporateId);
    await this.work.read(() => this.outlets.load(corporateId, read));
  }

  /**
   * Works without loaded outlets, so the first one can be added to an empty corporate.
   */
  protected addOutlet(): void {
    void this.states.go('tab.company_new', { corporateId: this.corporateId });
  }
}
