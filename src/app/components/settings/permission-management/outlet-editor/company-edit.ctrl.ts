/*
 * Shows one outlet in three views and switches between its record, its settings and its users.
 * `leaveView()` first asks about unsaved changes where they would be lost, then `changeView()`
 * closes the user form, starts loading the new view and swaps the title bar buttons after a short
 * delay. The data lives in services provided for this component, so it outlasts a change of view
 * but not the screen. Saving goes to the settings or the record, depending on the selected view,
 * while users are saved through a form of their own.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonModal } from '@ionic/angular/ion-modal';
import { addIcons } from 'ionicons';
import { personOutline } from 'ionicons/icons';
import type { OutletUser } from '../../../../../common/employees/employee-records';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { fullName } from '../../../../core/format/full-name';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { AppTranslateService } from '../../../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { RecordName } from '../../../../core/widgets/record-name';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { DoneButton } from '../../done-button';
import { ListButtons } from '../list-buttons';
import { type ListAction, SearchedList } from '../searched-list';
import { TextLine } from '../text-line';
import { EditedOutlet } from './edited-outlet';
import { OutletSettings } from './outlet-settings';
import { OutletUsers } from './users/outlet-users';
import { UserForm } from './users/user-form';
import { UserOptions } from './users/user-options';

addIcons({ personOutline });

type OutletView = 'information' | 'settings' | 'users';

/** Milliseconds after which the title bar has the buttons of another view: no tap meant for the former ones hits them. */
const BUTTON_DELAY = 350;

/** One outlet of a corporate: its record, its settings, or its users. */
@Component({
  selector: 'company-edit',
  imports: [
    ChoiceField,
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonModal,
    ListButtons,
    LoadState,
    RecordName,
    SearchedList,
    TextLine,
    UserForm,
  ],
  providers: [EditedOutlet, OutletSettings, OutletUsers, ScreenWork, UserOptions],
  templateUrl: './company-edit.view.html',
  styleUrl: './company-edit.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompanyEditController {
  private readonly vocabulary = inject(AppTranslateService).translations;
  private readonly showFault = faultFinder();
  /**
   * Undefined while no user form is in the template, which `mayClose` has to allow for.
   */
  private readonly form = viewChild(UserForm);
  /**
   * The one pending swap of buttons; a new change of view cancels it.
   */
  private buttonTimer?: ReturnType<typeof setTimeout>;

  protected readonly edited = inject(EditedOutlet);
  protected readonly settings = inject(OutletSettings);
  protected readonly users = inject(OutletUsers);

  protected readonly selectedView = signal<OutletView>('users');
  protected readonly showsSave = signal(false);
  protected readonly showsListButtons = signal(false);
  /**
   * Any view but the settings gets the record's answer; in the users' view the save button is
   * hidden anyway.
   */
  protected readonly canSave = computed(() =>
    this.selectedView() === 'settings' ? this.settings.canSave() : this.edited.canSave(),
  );
  /** The corporate's word for an outlet. */
  protected readonly word = computed(() => localizationTranslate(this.vocabulary(), 'OUTLET'));
  protected readonly views = computed(() => [
    { id: 'information', text: `${this.word()} Information` },
    { id: 'settings', text: `${this.word()} Settings` },
    { id: 'users', text: `${this.word()} Users` },
  ]);

  protected readonly search = new ListSearch();
  protected readonly userActions: readonly ListAction<OutletUser>[] = [
    { label: 'Edit', run: (user) => this.users.edit(user) },
    { label: 'Delete', run: (user) => this.users.delete(user) },
  ];
  protected readonly nameOf = (user: OutletUser) => fullName(user);
  protected readonly emailOf = ({ email }: OutletUser) => email;

  constructor() {
    // A pending swap would otherwise still run after the screen is gone.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.buttonTimer));
    // Goes through the same steps as a later change, so the first view also gets its load and its
    // delayed buttons.
    this.changeView('users');
  }

  protected async leaveView(view: string): Promise<void> {
    // The settings stay, the record is read anew.
    const isLost = this.selectedView() === 'information';
    // A question is asked just on the way out of the record's view. If the answer is no, nothing
    // has been changed yet and the old view stays as it was.
    if (!isLost || (await this.edited.changes.mayReplace())) this.changeView(view);
  }

  private changeView(view: string): void {
    this.selectedView.set(view as OutletView);
    this.users.close();
    // Without this, a quick change from users to settings within 350 ms would still bring up the
    // list buttons over the settings.
    clearTimeout(this.buttonTimer);
    if (view === 'users') {
      // The former buttons go at once and the new ones come later, so for 350 ms the title bar has
      // neither. Between record and settings the save button simply stays.
      this.showsSave.set(false);
      this.buttonTimer = setTimeout(() => this.showsListButtons.set(true), BUTTON_DELAY);
      void this.users.load();
    } else {
      this.showsListButtons.set(false);
      // An open search is closed along with its button, which would no longer be there to close
      // it.
      if (this.search.isOpen()) this.search.toggleSearch();
      this.buttonTimer = setTimeout(() => this.showsSave.set(true), BUTTON_DELAY);
      // The settings' view loads its groups, and the record's view reads the record from the
      // server again.
      void (view === 'settings' ? this.settings.loadGroups() : this.edited.load());
    }
  }

  protected async save(): Promise<void> {
    if (this.selectedView() === 'settings') await this.settings.save();
    else if (!(await this.edited.save())) this.showFault();
  }

  /** The phone's back button leads from slide to slide: at once, it would take what was entered in all of them with it. */
  protected readonly mayClose = async () => {
    // False when no user form is open, undefined when it is no longer in the template; in both
    // cases there is nothing to step back in, and closing is allowed.
    const form = this.users.opened() && this.form();
    // It has gone with its screen.
    if (!form) return true;
    await form.stepBack();
    // Stepping back from the first slide may have closed the form. If it is still open, one slide
    // was left and the dialog has to stay.
    return !this.users.opened();
  };

  /** The dialog was closed from outside, as by the phone's back button. */
  protected formLeft(): void {
    // Skipped when the form was closed from within, since `users` then knows it already.
    if (this.users.opened()) this.users.close();
  }
}
