import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonPopover } from '@ionic/angular/ion-popover';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, arrowBackOutline } from 'ionicons/icons';
import type {
  EndOfNightQuery,
  EndOfNightType,
  MissingShift,
  RosterEON,
} from '../../../../common/hrm/end-of-night-records';
import { EndOfNightService } from '../../../../common/hrm/end-of-night.service';
import { inTime } from '../../../core/async/in-time';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { AppLocale } from '../../../core/format/app-locale';
import { convertLocalDateToUserLocale } from '../../../core/format/locale-dates';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ClockEventList } from './clock-event-list';
import {
  type ConfirmedShift,
  setResetShift,
  type ShiftStatus,
  type TimeSource,
  toggleStatus,
} from './confirmed-shift';
import { ACTION_PERMISSIONS, EonMenu } from './eon-menu';
import { EonShift } from './eon-shift';
import { MissingShiftCard } from './missing-shift-card';
import { MissingShifts } from './missing-shifts';
import { NightSaving } from './night-saving';
import { NightShifts } from './night-shifts';
import { TypedTimes } from './typed-times';
import { inOrderOf } from '../../../core/format/in-order-of';

addIcons({ addOutline, arrowBackOutline });

const START = 'tab.eon-add';

/** After closing, a manager confirms what everybody has worked. */
@Component({
  selector: 'end-of-night',
  imports: [
    ClockEventList,
    EonMenu,
    EonShift,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonList,
    IonModal,
    IonPopover,
    LongList,
    MissingShiftCard,
    NotLoaded,
  ],
  providers: [MissingShifts, NightSaving, NightShifts, ScreenWork, TypedTimes],
  templateUrl: './eon.view.html',
  styleUrl: './eon.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EONController {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly endOfNight = inject(EndOfNightService);
  private readonly nights = inject(NightShifts);
  private readonly saving = inject(NightSaving);
  private readonly typed = inject(TypedTimes);
  private readonly missingShifts = inject(MissingShifts);
  private readonly settings = inject(CompanySettings);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  private readonly states = inject(StateService);
  private readonly night = this.here.params as Record<
    'companyId' | 'date' | 'closingTime' | 'department',
    string
  > & { type: EndOfNightType };

  protected readonly rosterEON = signal<RosterEON | null>(null);
  protected readonly failed = signal(false);
  protected readonly actionPermissions = signal<readonly string[]>([]);
  protected readonly showAddMissingShift = signal(false);
  private readonly missingShift = viewChild(MissingShiftCard);
  private readonly shownShifts = viewChildren(EonShift);
  /** The shift whose menu is open, and where. */
  protected readonly menu = signal<{ shift: ConfirmedShift; at: Event } | null>(null);
  protected readonly clockTimesOf = signal<ConfirmedShift | null>(null);

  protected readonly heading = computed(() => {
    const document = this.rosterEON();
    if (!document) return '';
    const date = convertLocalDateToUserLocale(this.locale.getLocale(), document.date);
    return `${document.company.name} - ${date}`;
  });
  protected readonly canSave = computed(() => this.nights.entries().length > 0);
  protected readonly people = computed(() =>
    this.nights
      .entries()
      .filter(({ shifts }) => shifts.length)
      .toSorted(inOrderOf(({ person }) => person.displayName)),
  );
  protected readonly statuses: { text: string; status: ShiftStatus }[] = [
    { text: 'Sick', status: 'Sick' },
    { text: 'No Show', status: 'No Show' },
    { text: 'Cancel Shift', status: 'Cancelled' },
  ];

  private readonly changes = askAboutChanges(
    () =>
      this.rosterEON() &&
      this.nights.entries().flatMap(({ shifts }) => shifts.map((one) => this.entered(one))),
  );
  /** Apart from the others: once it is added, it is stored. */
  private readonly missingChanges = askAboutChanges(
    () => this.missingShift() && { isBegun: this.missingShift()!.isBegun() },
  );

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    const { companyId } = this.night;
    this.failed.set(false);
    const document = await this.work.cover(async () => {
      const settings = inTime(this.loadSettings(companyId));
      const loaded = await this.endOfNight.loadEon(companyId, this.query()).catch(() => null);
      await settings;
      return loaded;
    });
    if (this.work.isOver) return;
    if (!document) {
      this.failed.set(true);
    } else if (document.hasLoadError) {
      const text = document.loadErrors.join('\n');
      await this.dialogs.alert({ title: 'Warning', text }, 'Add Another End of Night');
      this.openStart();
    } else {
      this.rosterEON.set(document);
      this.nights.open(document);
    }
  }

  protected applyAll(type: TimeSource | 'RESET'): void {
    const errors = this.nights.applyAll(type);
    if (errors.length) this.sayError(errors.join('\n'));
  }

  protected setStatus(status: ShiftStatus): void {
    this.closeMenu((shift) => this.nights.change(shift, (one) => toggleStatus(one, status)));
  }

  protected resetShift(): void {
    this.closeMenu((shift) => this.nights.change(shift, setResetShift));
  }

  protected viewClockTimes(): void {
    this.closeMenu((shift) => this.clockTimesOf.set(shift));
  }

  protected nameOf({ personId }: ConfirmedShift): string {
    const entry = this.nights.entries().find(({ person }) => person.id === personId);
    return entry!.person.displayName ?? 'an employee without a name';
  }

  protected async addMissingShift(shift: MissingShift): Promise<void> {
    if (this.dialogs.busy()) return;
    try {
      const hadChanges = this.changes.exist();
      const error = await this.work.cover(() => this.missingShifts.add(shift, this.night));
      // The service has the added one.
      if (!error && !hadChanges) this.changes.settle();
      if (error) this.sayError(error);
      else this.showAddMissingShift.set(false);
    } catch {
      this.sayError('Error adding shift.\nPlease try again later.');
    }
  }

  protected async saveEon(): Promise<void> {
    if (this.dialogs.busy()) return;
    if (this.missingShift()?.isBegun() && !(await this.isMissingShiftLeftOut())) return;
    const { isSaved, text } = await this.work.cover(() => this.save());
    // Of what somebody else has confirmed, nothing can be lost any more.
    if (isSaved || !this.saving.hasShifts()) this.changes.settle();
    if (isSaved) {
      this.missingChanges.settle();
      await this.dialogs.alert({ title: 'Success', text }, 'Ok');
      this.openStart();
    } else if (text) {
      this.sayError(text);
    }
  }

  protected sayError(text: string): void {
    void this.dialogs.alert(errorPopup(text), 'Ok');
  }

  /** No step back returns to the end of night that is left. */
  protected openStart(): void {
    if (!this.here.shown()) return;
    void this.states.go(START, {}, { inherit: false, location: 'replace' });
  }

  /** What there is to say about it: nothing when that has been done already. */
  private async save(): Promise<{ isSaved: boolean; text: string }> {
    if (!(await this.typed.allRead())) return { isSaved: false, text: '' };
    const unfinished = this.saving.unfinished();
    if (unfinished) {
      // The list is long, and "Save" stands at its end.
      this.shownShifts()
        .find((one) => one.shift().record === unfinished.record)
        ?.scrollHere();
      const what = unfinished.requiresAction ? 'edit the times' : 'set a section';
      return { isSaved: false, text: `You must ${what} for ${this.nameOf(unfinished)}` };
    }
    const leftOut = await this.saving.leaveOutConfirmed(this.night.companyId, this.query());
    const names = new Set(leftOut.map((shift) => this.nameOf(shift)));
    const note = names.size ? [CONFIRMED_BEFORE, ...names].join('\n') : '';
    if (note && !this.saving.hasShifts()) return { isSaved: false, text: note };
    const error = await this.saving.send(this.rosterEON()!);
    const outcome = error ?? `End of night "${this.heading()}" saved successfully`;
    return { isSaved: error === null, text: note ? `${outcome}\n\n${note}` : outcome };
  }

  private query(): EndOfNightQuery {
    const { date, closingTime, type: eonType, department } = this.night;
    return { date, closingTime, eonType, eonTypeOption: department || null };
  }

  private async isMissingShiftLeftOut(): Promise<boolean> {
    let leaveOut = false;
    const question = {
      title: 'Missing shift',
      text: 'The missing shift has not been added yet.',
      buttons: [
        { text: 'Save Without It', tapped: () => void (leaveOut = true) },
        { text: 'Back', main: true },
      ],
    };
    await this.dialogs.open(question).closed;
    return leaveOut && this.here.shown();
  }

  private entered(shift: ConfirmedShift): unknown[] {
    const { status, userConfirmedSection } = shift;
    const texts = (['times', 'breaks'] as const).map((field) => this.typed.textIn(shift, field));
    return [...texts, status, userConfirmedSection?.id];
  }

  /** For the second one of a double tap there is no menu any more. */
  private closeMenu(act: (shift: ConfirmedShift) => void): void {
    const menu = this.menu();
    this.menu.set(null);
    if (menu) act(menu.shift);
  }

  private async loadSettings(companyId: string): Promise<void> {
    const load = async (key: string) => {
      const setting = await this.settings.getSettingPromise(companyId, key);
      if (String(setting?.value) === 'true') {
        this.actionPermissions.update((keys) => [...keys, key]);
      }
    };
    await Promise.all(ACTION_PERMISSIONS.map(load)).catch(() => undefined);
  }
}

/** By whom is not known: an own save may have been slow, with the screen left and opened again meanwhile. */
const CONFIRMED_BEFORE =
  'These shifts have been confirmed since you opened them, so your times for them were not saved:';
