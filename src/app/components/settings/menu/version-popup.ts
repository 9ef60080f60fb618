import { ChangeDetectionStrategy, Component, inject, Injectable, Injector } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Dialogs, type Popup } from '../../../core/dialogs/dialogs';
import { BY_TAPS, TestPageAccess } from '../test-page-access';

const TAPS_TO_TEST_PAGE = 5;

/** Shows the app's version, and behind it the way to the test page. It counts the taps of one visit. */
@Injectable()
export class VersionPopup {
  private readonly dialogs = inject(Dialogs);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly access = inject(TestPageAccess);
  private readonly injector = inject(Injector);
  private popup: Popup | null = null;
  private taps = 0;

  get version(): string {
    return this.storage.get('version') ?? '';
  }

  open(): void {
    this.popup = this.dialogs.open({
      title: 'App Version',
      component: VersionText,
      injector: this.injector,
      buttons: [{ text: 'Ok', main: true }],
      closesWithScreen: true,
    });
  }

  async tapped(): Promise<void> {
    this.taps++;
    if (this.taps < TAPS_TO_TEST_PAGE) return;
    this.taps = 0;
    if (await this.access.isClosed()) return;
    this.popup?.close();
    void this.states.go('tab.testPage', {}, BY_TAPS);
  }
}

@Component({
  selector: 'version-text',
  template: `<button type="button" (click)="popup.tapped()">{{ popup.version }}</button>`,
  styles: `
    button {
      min-width: 96px;
      min-height: 48px;
      font: inherit;
      color: inherit;
      background: none;
      border: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class VersionText {
  protected readonly popup = inject(VersionPopup);
}
