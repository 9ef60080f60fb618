import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  checkmarkOutline,
  eyeOffOutline,
  eyeOutline,
  linkOutline,
  listOutline,
} from 'ionicons/icons';
import { DiaryManagerService } from '../../../../common/operations/diary-manager.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { SystemBrowser } from '../../../../platform/ports';
import { Clock } from '../../../core/clock';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { NotePopup } from '../../../core/dialogs/note-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { stayWhile } from '../../../core/navigation/leave-question';
import { linkAddress, showSafely, withPlainLinks } from '../../../core/outside-markup';
import { AddOnce } from '../../../core/server/add-once';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { isDeleted } from './diary-rows';
import { ManagerDiaryDataService } from './manager-diary-data.service';
import { MIXED, RichText } from './rich-text';

addIcons({ checkmarkOutline, eyeOffOutline, eyeOutline, linkOutline, listOutline });

/** Writes an entry of the diary as formatted text. A stored one is shown first, and changed only on demand. */
@Component({
  selector: 'manager-diary-entry',
  imports: [ChoiceField, FrameEnd, FrameTitle, IonButton, IonContent, IonIcon],
  providers: [ScreenWork],
  templateUrl: './manager-diary-entry.view.html',
  styleUrl: './manager-diary-entry.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ManagerDiaryEntryCtrl {
  private readonly client = inject(DiaryManagerService);
  private readonly work = inject(ScreenWork);
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly storage = inject(LocalStorageService);
  private readonly notes = inject(NotePopup);
  private readonly browser = inject(SystemBrowser);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly entry = inject(ManagerDiaryDataService).getEntry();
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly adding = this.entry.id
    ? null
    : new AddOnce('new diary entry', () => this.latestEntries());

  protected readonly text = signal<RichText | null>(null);
  protected readonly marks = ['bold', 'italic', 'underline'] as const;
  protected readonly sizes = SIZES;
  protected readonly colours = COLOURS;
  protected readonly alignments = ALIGNMENTS;
  private isAskingForLink = false;

  constructor() {
    askAboutChanges(() => this.text()?.html());
    // Who wants to be rid of the question would lose the whole text.
    stayWhile(() => this.isAskingForLink);
    afterNextRender(() => {
      const text = new RichText(this.place().nativeElement, this.safeHtml(), (tap) =>
        this.managerDiaryFocus(tap),
      );
      text.setEditable(!this.entry.id);
      this.text.set(text);
    });
    inject(DestroyRef).onDestroy(() => this.text()?.destroy());
  }

  /** With the style that the text was given elsewhere. */
  protected withStored(choices: readonly StyleChoice[], style: string): readonly StyleChoice[] {
    const isKnown = style === MIXED || choices.some(({ id }) => id === style);
    return isKnown ? choices : [...choices, { id: style, text: 'Other' }];
  }

  protected showPreview(text: RichText): void {
    text.setEditable(!text.isEditable());
  }

  /** While an entry is only shown, its links open outside the app. */
  private managerDiaryFocus(tap: Event): void {
    const link = (tap.target as Element).closest('a');
    if (!link || this.text()?.isEditable()) return;
    tap.preventDefault();
    const address = linkAddress(link.getAttribute('href'));
    if (address) this.browser.open(address);
  }

  protected async promptLink(text: RichText): Promise<void> {
    const title = text.selectedText();
    if (!title) return;
    if (text.has('link')) return text.unlink();
    this.isAskingForLink = true;
    const typed = await this.notes.ask({
      title,
      placeholder: 'Address',
      rows: 1,
      cancel: 'Cancel',
      save: 'OK',
      closesWithScreen: true,
    });
    this.isAskingForLink = false;
    if (this.work.isOver) return;
    if (typed === null) return text.unlink();
    const address = typed.trim() ? linkAddress(typed) : 'http://';
    if (address) text.link(address);
    else this.work.say(NO_LINK);
  }

  protected async save(): Promise<void> {
    const text = this.text();
    if (!text) return;
    if (text.isEmpty()) return this.work.say(NO_CONTENT);
    const { id } = this.entry;
    const entryHtml = text.html();
    const companyId = this.outlets.current() ?? '';
    const request = { companyId, entryHtml, entryDate: this.clock.today() };
    const send = () =>
      this.adding?.add(
        { entryHtml },
        (stored) =>
          // Somebody may have deleted it since: the list would not show what is saved over it.
          stored && !isDeleted(stored)
            ? this.client.updateDiary(stored.id, request)
            : this.client.createDiary(request),
        { ...request, writer: this.storage.get('currentPersonId') },
      ) ?? this.client.updateDiary(id!, request);
    await this.work.change(send, id ? NOT_UPDATED : NOT_CREATED, () =>
      this.states.go('tab.managerDiary', {}, { location: 'replace' }),
    );
  }

  private latestEntries() {
    const companyId = this.outlets.current() ?? '';
    // An earlier try may have been before midnight.
    return this.client.getDiaryList({
      companyId,
      date: this.clock.today(-1),
      toDate: this.clock.today(),
    });
  }

  private safeHtml(): string {
    // Nothing in a document of its own is loaded or run.
    const { body } = document.implementation.createHTMLDocument();
    // A link that does not open here, such as a phone number, must outlast a save all the same.
    const html = withPlainLinks(this.entry.entryHtml ?? '', (href) => linkAddress(href) ?? href);
    showSafely(html, body, this.sanitizer);
    return body.innerHTML;
  }
}

interface StyleChoice {
  id: string;
  text: string;
}

const SIZES: StyleChoice[] = [
  { id: '0.75em', text: 'Small' },
  { id: '', text: 'Normal' },
  { id: '1.5em', text: 'Large' },
  { id: '2.5em', text: 'Huge' },
];
const ALIGNMENTS: StyleChoice[] = [
  { id: 'left', text: 'Left' },
  { id: 'center', text: 'Centre' },
  { id: 'right', text: 'Right' },
  { id: 'justify', text: 'Justify' },
];
const COLOURS: StyleChoice[] = [
  { id: '', text: 'Black' },
  { id: '#b3261e', text: 'Red' },
  { id: '#b45f06', text: 'Orange' },
  { id: '#23713a', text: 'Green' },
  { id: '#1f5fa8', text: 'Blue' },
  { id: '#6d3fa0', text: 'Purple' },
  { id: '#566366', text: 'Grey' },
];

const NO_CONTENT = {
  title: 'Error',
  subtitle: 'Cannot save entry',
  text: 'Diary entry must contain content!',
};
const NOT_UPDATED = errorPopup('Error occurred when updating the entry. Please try again!');
const NOT_CREATED = errorPopup('Error occurred when creating a new entry. Please try again!');
const NO_LINK = errorPopup('Only web and mail addresses can be linked.');
