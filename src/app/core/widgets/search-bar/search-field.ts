import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import { NgEnter } from '../enter-key.directive';

addIcons({ searchOutline });

/**
 * Asks the service for what people type: some time after the last key, or at once by the button and the Enter key.
 *
 *     <search-field placeholder="Search products" [delay]="300" [text]="text()" (searched)="search($event)" />
 */
@Component({
  selector: 'search-field',
  imports: [IonButton, IonIcon, IonSearchbar, NgEnter],
  template: `
    <ion-searchbar
      autocorrect="off"
      enterkeyhint="search"
      [placeholder]="placeholder()"
      [debounce]="delay()"
      [value]="text()"
      (ionInput)="typed($event.detail.value ?? '')"
      (ngEnter)="searched.emit(typedText())"
    />
    <ion-button aria-label="Search" (click)="searched.emit(typedText())">
      <ion-icon slot="icon-only" name="search-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr auto;
      gap: var(--space-2);
      align-items: center;
    }
    ion-searchbar {
      padding: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchField {
  private readonly bar = viewChild.required(IonSearchbar);

  /** What was searched for last. */
  readonly text = input.required<string>();
  readonly placeholder = input('Search');
  /** Milliseconds. */
  readonly delay = input.required<number>();
  readonly searched = output<string>();

  async focus(): Promise<void> {
    (await this.bar().getInputElement()).focus();
  }

  /** It tells its text again some time after the button has. */
  protected typed(text: string): void {
    if (text !== this.text()) this.searched.emit(text);
  }

  protected typedText(): string {
    return this.bar().value ?? '';
  }
}
