/*
 * Lets a person pick a type, an outlet where the type needs one, and a value, then hands the pair
 * to the parent's `add`. The helper holds the lists of values and loads them; `filterItems` picks
 * the one that fits the type and outlet. Changing the type or the outlet clears the chosen value,
 * since its id belongs to the former list.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  type OnInit,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import type { DescribedRecord } from '../../../../common/described-record';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { ChecklistHelperService, codeToDescription } from '../checklist-helper.service';

/**
 * `type` is a code such as 'JOB' or 'PERSON', and `value` the whole record, not just its id.
 */
export interface ChosenFilter {
  type: string;
  value: DescribedRecord;
}

/** The form for a new filter. It keeps its entries until the filter is added. */
@Component({
  selector: 'add-filter',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonModal,
    IonTitle,
    IonToolbar,
    LocalizationTranslatePipe,
  ],
  templateUrl: './add-filter.view.html',
  styleUrl: './set-up.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddFilter implements OnInit {
  readonly isOpen = model.required<boolean>();
  /** The one outlet whose people can be chosen; '' for any. */
  readonly appliesTo = input.required<string>();
  /**
   * Resolves to true when the filter was taken. On false the form stays open as it is.
   */
  readonly add = input.required<(filter: ChosenFilter) => Promise<boolean>>();

  private readonly checklists = inject(ChecklistsService);
  private readonly helper = inject(ChecklistHelperService);
  private readonly dialogs = inject(Dialogs);

  protected readonly companies = inject(OutletChoice).allowed();
  protected readonly filterTypes = new LoadedList<string>();
  protected readonly filterType = signal('');
  /**
   * Can be changed by hand, but goes back to `appliesTo` whenever that input changes.
   */
  protected readonly filterCompanyId = linkedSignal(() => this.appliesTo());
  /**
   * Jobs and roles belong to the corporate, so for them no outlet is chosen.
   */
  protected readonly isForCorporate = computed(() => ['JOB', 'ROLE'].includes(this.filterType()));
  protected readonly filterCompanyDisabled = computed(
    () => !!this.appliesTo() || this.isForCorporate(),
  );
  /**
   * Without an outlet only JOB and ROLE have a list, with one only the other three. Any other
   * pairing, such as PERSON and '', gives an empty list.
   */
  protected readonly filterItems = computed((): readonly DescribedRecord[] => {
    const { jobs, roles, departments, sections, persons } = this.helper;
    const ofCorporate: Record<string, LoadedList<DescribedRecord>> = { JOB: jobs, ROLE: roles };
    const ofOutlet: Record<string, LoadedList<DescribedRecord>> = {
      DEPARTMENT: departments,
      ROSTER_SECTION: sections,
      PERSON: persons,
    };
    const lists = this.filterCompanyId() ? ofOutlet : ofCorporate;
    return lists[this.filterType()]?.entries() ?? [];
  });
  protected readonly filterValueId = signal('');
  /**
   * Undefined until the id is found in the present list, so a value that is no longer on offer
   * cannot be added.
   */
  protected readonly filterValue = computed(() =>
    this.filterItems().find(({ id }) => id === this.filterValueId()),
  );

  protected readonly codeToDescription = codeToDescription;

  ngOnInit(): void {
    void this.filterTypes.load('', () => this.checklists.getFilterTypes());
  }

  /**
   * The type is set first because `isForCorporate` and `filterItems` below already depend on it.
   * With `appliesTo` '7', choosing JOB empties the outlet, and then choosing PERSON puts 7 back
   * and loads its lists.
   */
  protected onFilterTypeChange(type: string): void {
    this.filterType.set(type);
    this.filterValueId.set('');
    if (this.isForCorporate()) this.filterCompanyId.set('');
    else if (this.appliesTo()) this.filterCompanyId.set(this.appliesTo());
    // Lists of the corporate are loaded only while empty; those of an outlet are asked for on each
    // change. A type that needs an outlet waits until one is chosen.
    if (this.filterCompanyId()) this.onFilterCompanyChange(this.filterCompanyId());
    else if (this.isForCorporate() && !this.filterItems().length) {
      void this.load(this.helper.getFiltersDataSources(''));
    }
  }

  protected onFilterCompanyChange(companyId: string): void {
    this.filterCompanyId.set(companyId);
    this.filterValueId.set('');
    void this.load(this.helper.getFiltersDataSourcesByCompany(companyId));
  }

  /**
   * Does nothing without a value. The entries live in this component and not in the modal, so they
   * are emptied here before it closes.
   */
  protected async addFilter(): Promise<void> {
    const value = this.filterValue();
    if (!value || !(await this.add()({ type: this.filterType(), value }))) return;
    this.filterType.set('');
    this.filterValueId.set('');
    this.filterCompanyId.set(this.appliesTo());
    this.isOpen.set(false);
  }

  /**
   * Takes a load that has already started and turns its failure into a message, so callers need
   * not wait for it.
   */
  private async load(choices: Promise<void>): Promise<void> {
    try {
      await choices;
    } catch {
      void this.dialogs.alert(errorPopup('The choices could not be loaded. Please try again.'));
    }
  }
}
