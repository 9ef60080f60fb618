import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../../common/api.service';
import type { ClockEvent, StoredClockEvent } from '../../../common/clocking/clock-records';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { type RecordOf, required, type RowOf, StoredTable, text } from '../../core/database/rows';
import { SqliteService } from '../../core/database/sqlite.service';
import { EventBus } from '../../core/event-bus';
import { AT_OTHER_SERVER } from '../../core/session/stored-session';

const events = new StoredTable('clock_in_event', {
  personId: required.text(),
  eventTime: required.text(),
  eventType: required.text(),
  breakTypeId: text(),
  sectionId: text(),
  breaksWaiverAgreed: text(),
  message: text(),
});
/**
 * `id` is the device's own and means nothing to the service. `message` is why the service does not take the event; empty
 * once the person knows.
 */
export type WaitingEvent = StoredClockEvent & { id: string };

const employees = new StoredTable('clock_in_employee', {
  id: required.text(),
  avatarURL: text(),
  displayName: text(),
  firstName: text(),
  lastName: text(),
  companyId: text(),
  expectedClockInTime: text(),
  lastClockEvent: text(),
  lastClockEventTime: text(),
  pin: text(),
  rosterSectionId: text(),
  staffNumber: text(),
});
export type StoredStaff = RowOf<typeof employees>;

const settings = new StoredTable('clock_in_setting', {
  companyId: required.text(),
  clockingWorkingSection: text(),
  clockingBreakWaive: text(),
  clockingBreakWaiveText: text(),
  bypassManagerOverride: text(),
  declareTipsOnClockOut: text(),
  enforceSchedule: text(),
  enforceEarlyClockIn: text(),
  enforceLateClockIn: text(),
  graceClockInPeriod: text(),
  showStartTimeEnforce: text(),
  showNoStartTimeIndicated: text(),
});
export type StoredClockingSettings = RowOf<typeof settings>;

const sections = new StoredTable('clock_in_section', {
  id: required.text(),
  description: text(),
  companyId: text(),
});
export type StoredSection = RowOf<typeof sections>;

/** Holds the events that the service has, until their rows are deleted: a full device cannot do that. */
const SENT: WorkSetting = 'sentClockEvents';
/** Holds the servers of events that were not made for the app's own, by their times. */
const OTHER_SERVERS: WorkSetting = 'clockEventServers';

/** What a shared tablet needs to go on clocking without a network, and the clock events that wait for one. */
@Injectable({ providedIn: 'root' })
export class SQLClockInService {
  private readonly sqlite = inject(SqliteService);
  private readonly bus = inject(EventBus);
  private readonly storage = inject(LocalStorageService);
  private readonly api = inject(ApiService);
  /** Why the service refuses events, by their rows: a full device cannot write it there. */
  private readonly refusals = new Map<string, string>();

  /** Statements run in the order issued, so nobody needs to wait for these. */
  createTablesForOfflineClockIn(): void {
    for (const table of [events, employees, settings, sections]) {
      table.create(this.sqlite).catch(() => undefined);
    }
  }

  /** Resolves with the event's id on the device. */
  async addClockInEvent(event: ClockEvent): Promise<string> {
    // A cleared device has lost its tables, and no event may be lost with them.
    this.createTablesForOfflineClockIn();
    const row = { ...event, eventTime: String(event.eventTime) };
    const server = this.otherServer();
    if (server) this.noteServers({ ...this.otherServers(), [row.eventTime]: server });
    const { insertId } = await events.insert(this.sqlite, row);
    this.bus.emit('offlineCheck-refreshRecordsCount');
    return String(insertId);
  }

  async getClockInEventsCount(): Promise<{ recordsCount: number }[]> {
    return [{ recordsCount: (await this.getClockInEvents()).length }];
  }

  /** All that wait, the oldest first. */
  async getClockInEvents(): Promise<WaitingEvent[]> {
    const rows = await events.select(this.sqlite, 'ORDER BY eventTime, id', []);
    const sent = this.sent();
    return (rows as WaitingEvent[]).flatMap((event) => {
      const row = `${event.id} ${event.eventTime}`;
      return row in sent ? [] : { ...event, message: this.refusals.get(row) ?? event.message };
    });
  }

  /** Those of them that were made for the server in use: people's working hours are no business of another. */
  async getEventsForThisServer(): Promise<WaitingEvent[]> {
    const waiting = await this.getClockInEvents();
    const [servers, server] = [this.otherServers(), this.otherServer()];
    return waiting.filter(({ eventTime }) => servers[eventTime] === server);
  }

  /**
   * It waits no longer, also where the device is full: its row then goes with a later one.
   * On a cleared device ids begin anew: by its time, an event is not taken for the one that had its id before.
   */
  async deleteClockInEvent(id: string, eventTime: ClockEvent['eventTime'] | string): Promise<void> {
    this.storage.set(SENT, { ...this.sent(), [`${id} ${eventTime}`]: true });
    await this.deleteSent().catch(() => undefined);
    const { [String(eventTime)]: server, ...others } = this.otherServers();
    if (server) this.noteServers(others);
    this.bus.emit('offlineCheck-refreshRecordsCount');
  }

  async noteRefusal(
    id: string,
    eventTime: ClockEvent['eventTime'] | string,
    message: string,
  ): Promise<void> {
    this.refusals.set(`${id} ${eventTime}`, message);
    await this.sqlite.executeSql(
      'UPDATE clock_in_event SET message = ? WHERE id = ? AND eventTime = ?',
      [message, id, String(eventTime)],
    );
  }

  /** Tells the staff list what the person did last. */
  async noteLastClockEvent({ personId, eventType, eventTime }: ClockEvent): Promise<void> {
    const last = { lastClockEvent: eventType, lastClockEventTime: String(eventTime) };
    await employees.update(this.sqlite, last, { id: personId });
  }

  /** The device holds the staff of one outlet at a time. */
  replaceClockInEmployees(staff: readonly RecordOf<typeof employees>[]): Promise<void> {
    return employees.replace(this.sqlite, {}, staff);
  }

  getClockInEmployeesByCompanyId(companyId: string): Promise<StoredStaff[]> {
    return employees.find(this.sqlite, { companyId });
  }

  replaceClockInSettings(outlet: RecordOf<typeof settings> & { companyId: string }): Promise<void> {
    return settings.replace(this.sqlite, { companyId: outlet.companyId }, [outlet]);
  }

  getClockInSettingsByCompanyId(companyId: string): Promise<StoredClockingSettings[]> {
    return settings.find(this.sqlite, { companyId });
  }

  replaceClockInSections(
    companyId: string,
    list: readonly { id: string; description: string }[],
  ): Promise<void> {
    const rows = list.map((section) => ({ ...section, companyId }));
    return sections.replace(this.sqlite, { companyId }, rows);
  }

  getClockInSectionByCompanyId(companyId: string): Promise<StoredSection[]> {
    return sections.find(this.sqlite, { companyId });
  }

  /** The address in use, unless it is the app's own server. */
  private otherServer(): string | undefined {
    return this.storage.get(AT_OTHER_SERVER) ? this.api.getBaseUrl() : undefined;
  }

  private async deleteSent(): Promise<void> {
    for (const row of Object.keys(this.sent())) {
      await this.sqlite.executeSql(
        'DELETE FROM clock_in_event WHERE id = ? AND eventTime = ?',
        row.split(' '),
      );
      const { [row]: _, ...others } = this.sent();
      this.storage.set(SENT, others);
    }
  }

  private sent(): Record<string, true> {
    return this.storage.getObject(SENT);
  }

  private otherServers(): Partial<Record<string, string>> {
    return this.storage.getObject(OTHER_SERVERS);
  }

  private noteServers(servers: Partial<Record<string, string>>): void {
    this.storage.set(OTHER_SERVERS, servers);
  }
}
