import { inject, Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { type BindValue, SqliteService } from '../../core/database/sqlite.service';
import { createStatement } from '../../core/database/tables';
import type { TemperatureUnit } from './temperature-unit';

export interface ProbeRecord {
  /** The phone's name for the Bluetooth device. */
  id: string;
  /** The name that the device advertises. */
  name: string;
  /** What lists show; the advertised name until the user gives another. */
  title: string;
  /** The unit that the probe itself shows. */
  measure_unit: TemperatureUnit | null;
  read_interval?: number | null;
  /** Found by a scan and not stored. */
  scan?: boolean;
}

/** The probes that the device remembers. */
@Injectable({ providedIn: 'root' })
export class LocalProbesSqlService {
  private readonly sqlite = inject(SqliteService);

  async getAllDevices(): Promise<ProbeRecord[]> {
    const { rows } = await this.execute('SELECT * FROM bluetooth_probes');
    return rows as unknown as ProbeRecord[];
  }

  /** Updates a stored probe, or stores one that a scan has found unless it is stored already. */
  async saveDevice(device: ProbeRecord): Promise<void> {
    const { id, name, title, measure_unit, read_interval } = device;
    if (title && !device.scan) {
      await this.execute(
        'UPDATE bluetooth_probes SET title = ?, measure_unit = ?, read_interval = ? WHERE id = ?',
        [title, measure_unit, read_interval, id],
      );
    } else {
      await this.execute(
        `INSERT INTO bluetooth_probes (id, name, title, measure_unit, read_interval)
         VALUES (?, ?, ?, ?, ?) ON CONFLICT (id) DO NOTHING`,
        [id, name, name, measure_unit, read_interval],
      );
    }
  }

  async deleteDevice(id: string): Promise<void> {
    await this.execute('DELETE FROM bluetooth_probes WHERE id = ?', [id]);
  }

  /** "Clear Local Data" removes the table while the app runs. */
  private async execute(sql: string, values?: readonly BindValue[]): Promise<SqlResult> {
    await this.sqlite.executeSql(createStatement('bluetooth_probes'));
    return this.sqlite.executeSql(sql, values);
  }
}
