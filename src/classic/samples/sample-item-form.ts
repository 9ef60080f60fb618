import { inject, signal } from '@angular/core';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { SampleItems } from './sample-items';

const EMPTY = { description: '', price: '' };

/** What a screen can do with sample items. It provides `ScreenWork`, and reads its list again after each change. */
export abstract class SampleItemForm {
  protected readonly work = inject(ScreenWork);
  private readonly items = inject(SampleItems);

  /** A new item. */
  readonly form = signal(EMPTY);
  /** What an item is to become. */
  readonly newdescription = signal('');
  readonly newprice = signal('');

  abstract load(): Promise<void>;

  async addData(): Promise<void> {
    await this.change(async () => {
      await this.items.add(this.form());
      this.form.set(EMPTY);
    }, 'POST(add) failed!');
  }

  async updateData(id: string): Promise<void> {
    const item = { id, description: this.newdescription(), price: this.newprice() };
    await this.change(() => this.items.update(item), 'PUT(update) failed!');
  }

  async deleteData(id: string): Promise<void> {
    await this.change(() => this.items.delete(id), 'DELETE failed!');
  }

  private async change(change: () => Promise<void>, failure: string): Promise<void> {
    await this.work.change(change, { text: failure }, () => this.load());
  }
}
