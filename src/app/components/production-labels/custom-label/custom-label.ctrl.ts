/*
 * Runs the screen where somebody types a text, sets a date and has one label printed. The form
 * lives in two signals, one for the parts of the label and one for the style of its text. Printing
 * merges both into one record, turns it into a command with prepareLabel and sends that through
 * CustomLabelPrinter. Printers and employee are loaded when the screen is created, and again when
 * the app resumes or the company changes.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { chevronDownOutline, printOutline, textOutline } from 'ionicons/icons';
import type { EmployeeRecord } from '../../../../common/employees/employee-records';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { AppLocale } from '../../../core/format/app-locale';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { LongPress } from '../../../core/widgets/long-press';
import { LabelSources } from '../label-sources';
import {
  type CustomLabel,
  type FontSize,
  prepareLabel,
  type TextAlign,
  type TextAreaStyle,
} from './custom-label';
import { CustomLabelPrinter } from './custom-label-printer';

addIcons({ chevronDownOutline, printOutline, textOutline });

/**
 * Milliseconds for which printCustomLabel covers the screen, however soon the connection is made
 * or fails.
 */
const COVERED_MS = 1000;
/**
 * The order in which setFontSize steps through the sizes.
 */
const FONT_SIZES: FontSize[] = ['14px', '18px', '24px'];

/** Prints a label with a text of one's own, the date and a name. */
@Component({
  selector: 'custom-label',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonModal,
    IonSegment,
    IonSegmentButton,
    IonTextarea,
    LongPress,
  ],
  providers: [CustomLabelPrinter, ScreenWork],
  templateUrl: './custom-label.view.html',
  styleUrl: './custom-label.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomLabelPrintingCtrl {
  private readonly sources = inject(LabelSources);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);
  private readonly work = inject(ScreenWork);
  private companyId = inject(LocalStorageService).get('currentCompanyId') ?? '';
  /**
   * Null until the first answer arrives; a label printed before that has an empty name.
   */
  private employee: EmployeeRecord | null = null;

  protected readonly printer = inject(CustomLabelPrinter);
  protected readonly alignments = [
    { align: 'left', name: 'Left' },
    { align: 'center', name: 'Centre' },
    { align: 'right', name: 'Right' },
  ] as const;
  /**
   * The two style keys are left out because textAreaStyle holds them. The date is written in the
   * pattern that CustomLabel asks for.
   */
  protected readonly printingFormData = signal<Omit<CustomLabel, keyof TextAreaStyle>>({
    date: momentFormat(this.clock.now(), 'YYYY-MM-DDTHH:mm'),
    largerDateTime: 'date',
    includeDateTime: true,
    includePersonName: null,
    content: '',
  });
  protected readonly textAreaStyle = signal<TextAreaStyle>({
    'text-align': 'left',
    'font-size': '14px',
  });
  protected readonly showsStyles = signal(false);

  /**
   * Just the date and the text count as changes; typedIn leaves out the switches and styles.
   */
  private readonly changes = askAboutChanges(() => typedIn(this.printingFormData()));

  constructor() {
    this.activate();
    listen('app-resume-event', () => this.activate());
    listen('companyChanged', (companyId) => {
      // Must come before activate, which loads the printers of the company in this field.
      this.companyId = companyId;
      this.activate();
    });
  }

  /**
   * Style keys belong in textAreaStyle: one passed here would win over it at printing, as the form
   * is spread last.
   */
  protected change(values: Partial<CustomLabel>): void {
    this.printingFormData.update((form) => ({ ...form, ...values }));
  }

  /**
   * Choosing the active alignment again turns it off: "normal", which prints to the left.
   */
  protected setTextAlign(align: TextAlign): void {
    this.textAreaStyle.update((style) => ({
      ...style,
      'text-align': style['text-align'] === align ? 'normal' : align,
    }));
  }

  protected setFontSize(): void {
    this.textAreaStyle.update((style) => {
      // After "24px" at place 2, next is 3, and 3 % 3 = 0 leads back to "14px".
      const next = FONT_SIZES.indexOf(style['font-size']) + 1;
      return { ...style, 'font-size': FONT_SIZES[next % FONT_SIZES.length] };
    });
  }

  protected async printCustomLabel(): Promise<void> {
    // Taken before the first wait, so what is typed during the printing neither gets onto this
    // label nor counts as printed.
    const label = { ...this.textAreaStyle(), ...this.printingFormData() };
    const printer = await this.printer.getSelectedPrinter();
    if (!printer || this.work.isOver) return;
    // Connecting can take longer; the button tells of it.
    void this.work.cover(() => new Promise((resolve) => setTimeout(resolve, COVERED_MS)));
    this.printer.connection.set('unknown');
    // A failed attempt becomes null and ends the printing without a command being sent.
    const handle = await this.printer.tryConnectToPrinter(printer).catch(() => null);
    if (!handle) return;
    // Read after the waiting, so an employee who was loaded meanwhile still counts.
    const person = this.employee;
    const personName = person ? `${person.firstName ?? ''} ${person.lastName ?? ''}` : '';
    const locale = this.locale.getLocale();
    const command = prepareLabel(label, { printer, personName, locale });
    if (command) {
      // Settles the printed values, not the present ones. When print gives a falsy answer the
      // input still counts as changed.
      if (await this.printer.print(handle, command)) this.changes.settle(typedIn(label));
      return;
    }
    this.work.say({ title: 'No Data', text: 'Please enter data to print label!' });
  }

  /**
   * Waits for neither request. When the employee can't be read, the former one stays.
   */
  private activate(): void {
    void this.printer.loadPrinters(this.companyId);
    this.sources.employee().then(
      (employee) => (this.employee = employee),
      // The one of an earlier answer does as well.
      () => undefined,
    );
  }
}

function typedIn({ date, content }: Pick<CustomLabel, 'date' | 'content'>) {
  return { date, content };
}
