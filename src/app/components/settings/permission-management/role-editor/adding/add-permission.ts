import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../../core/dialogs/screen-work';
import { ListSearch } from '../../../../../core/widgets/search-bar/list-search';
import { SearchBar } from '../../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../../core/widgets/search-bar/search-button';
import { type Candidate, stagedFrom } from '../kinds/permission-kind';
import { RolePermissions } from '../role-permissions';
import { CandidateList, type Choice } from './candidate-list';
import { ChooseAlert } from './choose-alert';
import { ChooseUiObject } from './choose-ui-object';

addIcons({ closeOutline });

/** Offers what the role could get, over the whole screen. What is chosen waits there to be saved. */
@Component({
  selector: 'add-permission',
  imports: [
    CandidateList,
    ChooseAlert,
    ChooseUiObject,
    IonButton,
    IonButtons,
    IonFooter,
    IonHeader,
    IonIcon,
    IonModal,
    IonTitle,
    IonToolbar,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './add-permission.view.html',
  styles: `
    ion-modal {
      --width: 100%;
      --height: 100%;
      --border-radius: 0;
    }
    .scroller {
      position: relative;
      flex: 1;
      min-height: 0;
      overflow-y: auto;
    }
    ion-footer p {
      margin: 0;
      padding: var(--space-3) var(--space-4) calc(var(--space-3) + var(--ion-safe-area-bottom, 0px));
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddPermission {
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  protected readonly permissions = inject(RolePermissions);

  protected readonly isOpen = signal(false);
  protected readonly search = new ListSearch();
  protected readonly candidates = signal<readonly Candidate[]>([]);

  async open(): Promise<void> {
    if (this.dialogs.busy()) return;
    const { kind, assigned } = this.permissions;
    try {
      const candidates = await this.work.cover(() => kind().offer());
      const had = new Set(assigned.entries()?.map(({ id }) => id));
      this.candidates.set(candidates.filter(({ id }) => !had.has(id)));
      this.isOpen.set(true);
    } catch {
      this.work.say(errorPopup('What can be added could not be loaded. Please try again.'));
    }
  }

  protected close(): void {
    this.search.clear();
    this.isOpen.set(false);
  }

  /** It is offered no longer while the view is open. */
  protected take({ candidate, allowed }: Choice): void {
    this.permissions.stage(stagedFrom(candidate, allowed));
    this.candidates.update((candidates) => candidates.filter(({ id }) => id !== candidate.id));
  }
}
