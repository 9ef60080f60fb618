/*
 * Draws two tables that have headings but no rows, below a title bar with a menu button. The menu
 * comes from the fixed human resources list, and its entries become hash links under #/tab/.
 * Nothing is fetched, and the one piece of state that changes is whether the menu shows.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { menuOutline } from 'ionicons/icons';
import { FrameStart, FrameTitle } from '../../app/core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../app/core/vocabulary/localization-translate.pipe';
import { Menu } from './menu';

/** The tables of a week's sales and wages, which never had any rows. */
@Component({
  selector: 'sales-wages',
  imports: [FrameStart, FrameTitle, IonButton, IonContent, IonIcon, LocalizationTranslatePipe],
  template: `
    <ng-container *frameTitle>Human Resources</ng-container>
    <ion-button
      *frameStart
      aria-label="Menu"
      [attr.aria-expanded]="menuShown()"
      (click)="menuShown.set(!menuShown())"
    >
      <ion-icon slot="icon-only" name="menu-outline" aria-hidden="true" />
    </ion-button>
    <ion-content>
      <div class="column">
        @if (menuShown()) {
          <nav>
            @for (entry of humanresources; track entry.name) {
              <a [href]="'#/tab/' + entry.url"
                ><i [class]="entry.icon" aria-hidden="true"></i> {{ entry.name }}</a
              >
            }
          </nav>
        }
        @for (title of ['Weekly Wage Status', 'Weekly Sales (in thousands)']; track title) {
          <section>
            <h2>{{ title }}</h2>
            <h3>Week Ending</h3>
            <table>
              <tr>
                <th>{{ 'OUTLET' | localizationTranslate }}</th>
                @for (column of columns; track column) {
                  <th>{{ column }}</th>
                }
              </tr>
            </table>
            <ion-button fill="clear" disabled>« Prev</ion-button>
            <ion-button fill="clear" disabled>Next »</ion-button>
          </section>
        }
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalesWages {
  /**
   * Each url is appended to '#/tab/' in the template, so it must not start with a slash: 'home'
   * gives '#/tab/home'.
   */
  protected readonly humanresources = Menu.allhumanresources();
  /**
   * The button flips this, and both the nav block and aria-expanded follow it, so screen readers
   * hear the same state that the page shows.
   */
  protected readonly menuShown = signal(false);
  /**
   * The template tracks each heading by its own text, so no two may be equal; that is why 'T'
   * stands beside 'Th' and 'S' beside 'Su'.
   */
  protected readonly columns = ['M', 'T', 'W', 'Th', 'F', 'S', 'Su', 'Total'];

  constructor() {
    // Ionicons files the icon under menu-outline as well, the name the template asks for.
    addIcons({ menuOutline });
  }
}
