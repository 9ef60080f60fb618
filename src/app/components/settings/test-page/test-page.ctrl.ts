/*
 * Lets somebody ping the server, check the connection, read company settings and run an SQL
 * statement on the local database, with the outcome of each shown on the page. Inputs and outcomes
 * are signals, which an OnPush view needs to notice a change after an await. The methods empty
 * their outcome before they ask, so an old one is not taken for the new.
 */
import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, type Signal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { SqliteService } from '../../../core/database/sqlite.service';
import { FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { ServerService } from '../../../core/server/server.service';
import { resultText } from './result-text';

addIcons({ arrowBackOutline });

/** Tries the connection, the company settings and the local database on a device in the field. */
@Component({
  selector: 'test-page',
  imports: [
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonTextarea,
    JsonPipe,
  ],
  templateUrl: './test-page.view.html',
  styleUrl: './test-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TestPageController {
  private readonly server = inject(ServerService);
  private readonly settings = inject(CompanySettings);
  private readonly sqlite = inject(SqliteService);
  private readonly states = inject(StateService);

  /**
   * StateService.get gives null for a name that is not registered, so this is false in an app
   * without that state.
   */
  protected readonly canDeclareTips = this.states.get('declareTips') !== null;

  /**
   * Shows that nothing was asked yet; ping sets {} while it waits and then the answer.
   */
  protected readonly pingResult = signal<object>({ run: false });
  protected readonly connectionResult = signal<object>({ run: false });
  protected readonly companyId = signal('153000000000012');
  /**
   * One entry for each kind of read, with its own key and answer, so that asking for a group
   * leaves the answer for a setting alone. An answer is a signal within a signal: the outer one
   * can be pointed at another result, and the inner one can still change its content later.
   */
  protected readonly settingReads = [
    {
      label: 'Setting Key',
      key: signal('STOCK_DISCOUNT_PRODUCT_PLU'),
      button: 'Get Setting',
      // The company's id is read at the time of asking, so a changed id applies to the next read.
      ask: (key: string) => this.settings.getSetting(this.companyId(), key, 'DETAILED'),
      answer: signal<Signal<object>>(signal({})),
    },
    {
      label: 'Group Code',
      key: signal('ROSTERING'),
      button: 'Get Group',
      ask: (key: string) => this.settings.getSettingGroup(this.companyId(), key, 'DETAILED'),
      answer: signal<Signal<object>>(signal({})),
    },
  ];
  protected readonly statement = signal('SELECT count(id) FROM stock_take_line');
  protected readonly statementResult = signal('------');

  protected async ping(): Promise<void> {
    this.pingResult.set({});
    this.pingResult.set(await this.server.ping());
  }

  protected async checkConnection(): Promise<void> {
    this.connectionResult.set({});
    this.connectionResult.set(await this.server.checkConnection());
  }

  protected async runQuery(): Promise<void> {
    // Cleared before the statement runs, so rows of the last one do not stay on show meanwhile.
    this.statementResult.set('');
    try {
      const { rows } = await this.sqlite.executeSql(this.statement());
      // A statement that returns no rows gives '', which looks the same as one that failed.
      this.statementResult.set(resultText(rows));
    } catch {
      // Also when the answer to an earlier tap has come meanwhile.
      this.statementResult.set('');
    }
  }

  protected declareTips(): void {
    void this.states.go('declareTips', { src: 'CLOCK' });
  }

  protected goToMenu(): void {
    // In its place, so that no back button leads here again.
    void this.states.go('tab.menu', {}, { location: 'replace' });
  }
}
