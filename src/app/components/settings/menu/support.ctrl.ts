/*
 * Shows the support text of the current outlet and, where the person may use it, a link to the
 * help desk. Loading starts in the constructor and asks for both at once. The text goes to the
 * view through a LoadedRecord, the link through a signal of its own, so the text can appear
 * without the link.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { SystemBrowser } from '../../../../platform/ports';
import { inTime } from '../../../core/async/in-time';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { FrameTitle } from '../../../core/frame/title-bar';
import { linkAddress, OutsideMarkup } from '../../../core/outside-markup';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { HelpDeskService, NO_HELP_DESK, withHelpDesk } from './help-desk';

/** What the outlet wants its people to know when they need help, and the way to the help desk. */
@Component({
  selector: 'support-screen',
  imports: [FrameTitle, IonContent, LoadState, OutsideMarkup],
  templateUrl: './support.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupportController {
  private readonly storage = inject(LocalStorageService);
  private readonly helpDesk = inject(HelpDeskService);
  private readonly browser = inject(SystemBrowser);

  /** Markup from outside. */
  protected readonly supportHTML = new LoadedRecord<{ html: string }>();
  /** Null where people may not write there, or there is none. */
  protected readonly additionalFreshDeskUrl = signal<string | null>(null);

  constructor() {
    this.load();
  }

  protected load(): void {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    void this.supportHTML.load(outletId, async () => {
      // helpText() can reject and is turned into null here, whereas find() already answers every
      // failure with NO_HELP_DESK. One failing therefore does not take the other with it.
      const [text, helpDesk] = await Promise.all([
        inTime(this.helpDesk.helpText(outletId).catch(() => null)),
        inTime(this.helpDesk.find()),
      ]);
      const { address, isOpen } = helpDesk ?? NO_HELP_DESK;
      this.additionalFreshDeskUrl.set(isOpen ? linkAddress(address) : null);
      // Null stands for a text that could not be had; an outlet without one gives an empty html
      // instead. The address is filled in even if isOpen is false.
      return text === null ? null : { html: withHelpDesk(text, address) };
    });
  }

  protected write(tap: Event, address: string): void {
    // Keeps the web view from following the link itself, since the address is opened in the system
    // browser.
    tap.preventDefault();
    this.browser.open(address);
  }
}
