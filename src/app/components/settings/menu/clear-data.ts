import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { type WorkSetting, workSettings } from '../../../../common/storage/work-settings';
import { EventBus } from '../../../core/event-bus';
import { KeptScreens } from '../../../core/navigation/kept-screens';
import { KioskMode } from '../../../core/session/kiosk-mode';
import { SharedUse } from '../../../core/session/shared-use';
import { SignOut } from '../../../core/session/sign-out';
import { AT_OTHER_SERVER } from '../../../core/session/stored-session';
import { HACCPService } from '../../../domain/haccp/haccp.service';

/** What the app needs to know of itself, whoever uses it next. */
const OF_THE_APP = ['version', AT_OTHER_SERVER];
/** By this one, the next start deletes the files. */
const PHOTO_FILES: WorkSetting = 'photoFiles';

/** What has become of the device's tables. */
export type Clearing = 'all' | 'some' | 'none';

/** Empties the device. The tables come back through their owners. */
@Injectable({ providedIn: 'root' })
export class ClearData {
  private readonly database = inject(HACCPService);
  private readonly storage = inject(LocalStorageService);
  private readonly keptScreens = inject(KeptScreens);
  private readonly signOut = inject(SignOut);
  private readonly kioskMode = inject(KioskMode);
  private readonly sharedUse = inject(SharedUse);
  private readonly events = inject(EventBus);

  /** The person stays signed in, and a shared tablet goes on asking the staff for their PINs. */
  async localData(): Promise<Clearing> {
    const tables = await this.tables();
    if (!tables) return 'none';
    const isShared = this.kioskMode.isKioskMode(this.kioskMode.km());
    const dropped = this.drop(tables.filter((table) => !isShared || table !== 'kiosk_mode'));
    this.events.emit('deviceCleared');
    return dropped;
  }

  /** The work on the device stays, with what keeps it from being sent twice. */
  userInfo(): void {
    this.storage.clear([...OF_THE_APP, ...workSettings]);
    this.signOut.run();
  }

  /** Without a list of the tables nothing changes. */
  async everything(): Promise<Clearing> {
    const tables = await this.tables();
    if (!tables) return 'none';
    const dropped = this.drop(tables);
    this.storage.clear([...OF_THE_APP, PHOTO_FILES]);
    this.events.emit('deviceCleared');
    // Nothing is left that made it a shared tablet.
    this.sharedUse.end();
    return dropped;
  }

  private async tables(): Promise<string[] | null> {
    const found = await this.database.getAllTableNames().catch(() => null);
    return found && found.rows.map(({ name }) => String(name)).filter(isOfTheApp);
  }

  /** Statements run in the order issued: whoever needs a table next finds it gone, and makes it anew. */
  private async drop(tables: readonly string[]): Promise<Clearing> {
    // Kept screens would go on showing what is gone. What they still write comes first.
    this.keptScreens.discardAll();
    const drops = tables.map((table) => this.database.dropTable(table));
    const outcomes = await Promise.allSettled(drops);
    return outcomes.every(({ status }) => status === 'fulfilled') ? 'all' : 'some';
  }
}

/** The others are the database's own, and stay. */
function isOfTheApp(table: string): boolean {
  return table !== '__WebKitDatabaseInfoTable__' && !table.startsWith('sqlite_');
}
