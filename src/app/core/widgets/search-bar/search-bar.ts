import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  model,
  output,
  viewChild,
} from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CURRENT_SCREEN } from '../../navigation/current-screen';
import { SearchBarService } from './search-bar.service';

/** A search field below the header. `SearchBarService` shows and hides it. */
@Component({
  selector: 'search-bar',
  imports: [IonSearchbar],
  template: `
    @if (settings().showSearch) {
      <ion-searchbar
        showClearButton="always"
        [placeholder]="settings().placeholder"
        [value]="text()"
        (ionInput)="text.set($event.detail.value ?? '')"
        (ionClear)="clearSearch()"
      />
    }
  `,
  styles: `
    :host {
      position: sticky;
      top: 0;
      z-index: 10;
      display: block;
      background: var(--paper);
    }
    ion-searchbar {
      --background: var(--surface);
      --box-shadow: none;
      --border-radius: var(--radius-small);
      animation: from-above 0.15s ease-out;
    }
    @keyframes from-above {
      from {
        transform: translateY(-100%);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBar {
  readonly text = model.required<string>();
  /** Its own button was tapped, and not the text deleted. */
  readonly cleared = output();

  private readonly service = inject(SearchBarService);
  protected readonly settings = this.service.link();
  private readonly field = viewChild(IonSearchbar);

  constructor() {
    effect(
      () =>
        void this.field()
          ?.getInputElement()
          .then((field) => field.focus()),
    );
    const screen = inject(CURRENT_SCREEN, { optional: true });
    // A kept screen comes back with this bar: its search button must reach it again.
    effect(() => {
      if (screen?.shown()) this.service.resume(this.settings);
    });
  }

  protected clearSearch(): void {
    this.text.set('');
    this.cleared.emit();
  }
}
