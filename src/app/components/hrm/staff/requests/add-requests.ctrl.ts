/*
 * Builds a request for somebody's absence from the form's signals and posts it for the chosen
 * member of staff. The outlet's staff are loaded first, then the absence types open to the chosen
 * person, since the types are looked up through the loaded member. Member, type and request are
 * computed from the ids and texts entered, so saving becomes possible as soon as they fit
 * together. After a successful post the screen goes back to the list of requests.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import type { AbsenceType, NewAbsenceRequest } from '../../../../../common/hrm/absence-records';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import type { StaffMember } from '../../../../../common/hrm/roster-records';
import { AccountHeaders } from '../../../../../common/http/account-headers';
import { idAs } from '../../../../../common/record-json';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { fullName } from '../../../../core/format/full-name';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { NameChooser } from '../../../../core/widgets/name-chooser/name-chooser';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { AbsenceTypes } from '../../absence-types';
import { NewAbsence } from '../../new-absence';
import { StaffForm } from '../lists-and-forms/staff-form';
import { POST_FAILED } from '../lists-and-forms/post-failed';

addIcons({ searchOutline });

/** Asks for the absence of a member of staff. */
@Component({
  selector: 'add-requests',
  imports: [
    ChoiceField,
    DateField,
    IonIcon,
    IonInput,
    IonSegment,
    IonSegmentButton,
    IonTextarea,
    NameChooser,
    NotLoaded,
    StaffForm,
  ],
  providers: [NewAbsence, ScreenWork],
  templateUrl: './add-requests.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddRequestsCtrl {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly absenceTypes = inject(AbsenceTypes);
  private readonly newAbsence = inject(NewAbsence);
  private readonly account = inject(AccountHeaders);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  private readonly outletId = inject(OutletChoice).current() ?? '';
  /** Whose requests the list shows; empty for the whole outlet's. */
  private readonly listedId = String(inject(CURRENT_SCREEN).params['personId'] ?? '');

  protected readonly mode = signal<'allDay' | 'partDay'>('allDay');
  protected readonly startDate = signal('');
  protected readonly endDate = signal('');
  protected readonly time = signal('');
  protected readonly message = signal('');

  protected readonly members = new LoadedList<StaffMember & { name: string }>();
  protected readonly isChoosing = signal(false);
  /**
   * Starts with the person whose list was open, so that member is already chosen once the staff
   * are there.
   */
  protected readonly personId = signal(this.listedId);
  /**
   * Undefined until the staff are loaded, and also when the person is not among them; canSave
   * stays false in both cases.
   */
  protected readonly member = computed(() =>
    this.members.entries()?.find(({ personId }) => personId === this.personId()),
  );
  protected readonly types = new LoadedList<AbsenceType>();
  protected readonly absenceTypeId = signal<string | null>(null);
  /**
   * Choosing another person does not reset absenceTypeId. An id that the present list lacks finds
   * nothing here, which makes the request null.
   */
  private readonly type = computed(() =>
    this.types.entries()?.find(({ id }) => id === this.absenceTypeId()),
  );

  /**
   * The dates are compared as text, which gives calendar order for the year-first form:
   * '2025-03-09' < '2025-03-10'. With no start date yet the result is false, as no text sorts
   * before ''.
   */
  protected readonly isBackwards = computed(
    () => this.mode() === 'allDay' && !!this.endDate() && this.endDate() < this.startDate(),
  );
  /** Null while something is missing or wrong. */
  private readonly request = computed((): NewAbsenceRequest | null => {
    const isPartDay = this.mode() === 'partDay';
    const startDate = this.startDate();
    // Part of a day starts and ends on the same date; an end date left over from the other mode is
    // ignored.
    const endDate = isPartDay ? startDate : this.endDate();
    const type = this.type();
    // Equal dates pass, so an absence of a single whole day is possible.
    if (!type || !startDate || !endDate || endDate < startDate) return null;
    // The request has no field for the time, so it goes in front of the message: '9-12' and
    // 'Dentist' become '9-12 Dentist'. Empty parts are filtered out first, so a missing time
    // leaves no leading space.
    const words = isPartDay ? [this.time(), this.message()] : [this.message()];
    const reason = words.filter(Boolean).join(' ');
    return { startDate, endDate, reason, ...idAs('absenceTypeId', type) };
  });
  protected readonly canSave = computed(() => !!this.member() && !!this.request());

  constructor() {
    // These are the entries that count as changes of the form; a new input has to be added here
    // too.
    askAboutChanges(() => [
      ...[this.mode(), this.startDate(), this.endDate(), this.time(), this.message()],
      ...[this.personId(), this.absenceTypeId()],
    ]);
    // A constructor can't wait, so the screen is built while the staff are still loading.
    void this.getMembers();
  }

  protected async getMembers(): Promise<void> {
    await this.work.cover(() =>
      this.members.load(this.outletId, async () => {
        const staff = await this.rosters.getOutletStaff(this.outletId);
        // The name is put together once here, so that each entry carries it ready for display.
        return staff.map((one) => ({ ...one, name: fullName(one) }));
      }),
    );
    // Has to follow the loading of the staff: before that member() is undefined, and loadTypes()
    // would return without doing anything.
    this.loadTypes();
  }

  protected choose(member: StaffMember): void {
    // Set first, because loadTypes() reads the person through member(), which is computed from
    // this id.
    this.personId.set(member.personId);
    this.loadTypes();
  }

  /** Which there are depends on how somebody is paid. */
  protected loadTypes(): void {
    const personId = this.member()?.personId;
    // Without a member in the loaded staff there is nobody to ask the types for, so the list is
    // left as it is.
    if (!personId) return;
    void this.types.load(personId, () => this.absenceTypes.choicesFor(personId, this.outletId));
  }

  protected async saveRequest(): Promise<void> {
    // Both are read once, so what is posted is what was on the form at the tap, even if a field
    // changes while the request is under way. The check below also narrows the types from null and
    // undefined.
    const [member, request] = [this.member(), this.request()];
    if (!member || !request) return;
    // The way back names the person whose list was open, not the one chosen here, so asking on
    // behalf of somebody else still returns to the same list. It is taken after success; a failure
    // is left to POST_FAILED.
    await this.work.change(
      () => this.newAbsence.request(member.personId, request, this.account.get()),
      POST_FAILED,
      () => this.history.goBack({ name: 'tab.staffRequests', params: { id: this.listedId } }),
    );
  }
}
