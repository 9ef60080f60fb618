/*
 * Takes down a new outlet and stores it under the corporate named in the route. The corporate and
 * the lists of choices are requested as the screen opens, while entries gather in a single `draft`
 * signal. `save()` judges the draft, waits for the corporate, whose id and code belong in what is
 * sent, and passes the finished outlet to `AddOnce`. That helper calls back either to create the
 * outlet or to update one that an earlier attempt left behind, and success leads to the
 * corporate's own screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type {
  CompanySummary,
  CorporateRecord,
  NewCompany,
} from '../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import type { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { AddOnce } from '../../../../core/server/add-once';
import { AppTranslateService } from '../../../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { DoneButton } from '../../done-button';
import { faultPopup, notSaved } from '../not-saved';
import { TextLine } from '../text-line';
import { OutletChoices } from './outlet-choices';
import {
  EMPTY_OUTLET,
  enteredOutlet,
  faultsOf,
  type OutletDraft,
  textFields,
  type TextName,
} from './outlet-draft';

/** Adds an outlet to a corporate. */
@Component({
  selector: 'company-new',
  imports: [ChoiceField, DoneButton, FrameEnd, FrameTitle, IonContent, NotLoaded, TextLine],
  providers: [OutletChoices, ScreenWork],
  templateUrl: './company-new.view.html',
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompanyNewController {
  private readonly client = inject(SecurityManagerService);
  private readonly vocabulary = inject(AppTranslateService).translations;
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly showFault = faultFinder();
  /**
   * Text from the route, such as '1', even where the server's own id is the number 1. The id
   * inside the sent outlet is therefore taken from the corporate's record.
   */
  private readonly corporateId = inject(CURRENT_SCREEN).params['corporateId'] as string;

  /**
   * Gets a way to list the corporate's outlets, so that a repeated attempt can find what the
   * server has already stored.
   */
  private readonly adding = new AddOnce<Pick<NewCompany, 'name'>, CompanySummary>(
    `outlet of ${this.corporateId}`,
    () => this.client.getAllAllowedCompanies(this.corporateId),
  );
  /**
   * Started early so that saving seldom has to wait for it. The call uses `client` and
   * `corporateId`, so this field must stay below both.
   */
  private corporate = this.readCorporate();

  protected readonly choices = inject(OutletChoices);
  protected readonly draft = signal(EMPTY_OUTLET);
  protected readonly isJudged = signal(false);
  private readonly word = computed(() => localizationTranslate(this.vocabulary(), 'OUTLET'));
  protected readonly fields = computed(() => textFields(this.word()));

  constructor() {
    // Passed as a function, so the draft is read when it is needed and not just once here.
    askAboutChanges(() => this.draft());
    void this.loadChoices();
  }

  protected async loadChoices(): Promise<void> {
    await this.work.cover(() => this.choices.load());
  }

  /**
   * Gives null while the list has not come, and also for an id that is not in it.
   */
  protected entryOf<T extends { id: string }>(list: LoadedList<T>, id: string): T | null {
    return list.entries()?.find((entry) => entry.id === id) ?? null;
  }

  protected enter(name: TextName, text: string): void {
    this.draft.update((draft) => ({ ...draft, texts: { ...draft.texts, [name]: text } }));
  }

  /**
   * The type leaves out `texts`, so a choice can't overwrite what was typed; `enter` is the way
   * for that.
   */
  protected choose(choice: Partial<Omit<OutletDraft, 'texts'>>): void {
    this.draft.update((draft) => ({ ...draft, ...choice }));
  }

  protected async save(): Promise<void> {
    // Taken once, before anything is awaited: what is typed during the sending changes neither the
    // verdict nor the outlet sent.
    const draft = this.draft();
    this.isJudged.set(true);
    const faults = faultPopup(faultsOf(draft, this.word()));
    if (faults) {
      this.showFault();
      return this.dialogs.alert(faults);
    }
    // The failure handler has its own words for a missing corporate. Those of `notSaved` speak of
    // a refusal or an unknown outcome, and neither fits when nothing was sent. Replacing the
    // location keeps the finished form out of the way back.
    await this.work.change(
      async () => this.create(enteredOutlet(draft, await this.knownCorporate())),
      (failure) =>
        failure instanceof CorporateMissing
          ? errorPopup('The corporate could not be loaded. Please try again.')
          : notSaved(`the ${this.word().toLowerCase()}`)(failure),
      () => this.states.go('tab.corporate_view', { id: this.corporateId }, { location: 'replace' }),
    );
  }

  private async create(outlet: NewCompany): Promise<void> {
    const send = async (stored: CompanySummary | null) => {
      // Null means that no outlet of an earlier attempt was found, so a new one is created.
      if (!stored) return this.client.createCompany(outlet);
      // What an earlier try has left is brought up to date.
      const resource = this.client.getCompanyResource(this.corporateId, stored.id);
      // The order of the spreads matters: the stored record comes first and the entered fields lie
      // over it. A stored `floor: 2`, which this form doesn't know, survives, while a changed name
      // wins.
      return resource.update({ ...(await resource.get()), ...outlet });
    };
    await this.adding.add({ name: outlet.name }, send, outlet);
  }

  /** Asked for again when it did not come. */
  private async knownCorporate(): Promise<CorporateRecord> {
    // The first read may have given null. The second is stored in the field before it is awaited,
    // so a later attempt to save starts from its result.
    const corporate = (await this.corporate) ?? (await (this.corporate = this.readCorporate()));
    if (!corporate) throw new CorporateMissing();
    return corporate;
  }

  /**
   * A failure becomes null here, so the early read can't end as an unhandled rejection while the
   * form is still being filled in.
   */
  private readCorporate(): Promise<CorporateRecord | null> {
    return this.client.getCorporate(this.corporateId).catch(() => null);
  }
}

/**
 * A class of its own lets `save()` tell this failure from those of the sending.
 */
class CorporateMissing extends Error {}
