/*
 * Draws the frame around the staff screens and keeps track of where in it the person is. `enter`
 * records the area that was filled together with the address of the router's current state. From
 * that address and the navigation history follows whether a back button is shown, and `goBack`
 * hands the press on to the shared BackButton.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  barChartOutline,
  calendarOutline,
  homeOutline,
  mailOutline,
  menuOutline,
  personOutline,
} from 'ionicons/icons';
import { BackButton } from '../../app/core/frame/back-button';
import { TitleBar } from '../../app/core/frame/title-bar';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { ScreenArea } from '../../app/core/navigation/screen-area';

/** The earlier frame for staff: a title bar, and six tabs, each with an area of its own above them. */
@Component({
  selector: 'staff-portal',
  imports: [
    IonButton,
    IonButtons,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    ScreenArea,
  ],
  providers: [TitleBar],
  templateUrl: './staff-portal.view.html',
  styleUrl: './staff-portal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffPortal {
  private readonly backButton = inject(BackButton);
  private readonly history = inject(NavigationHistory);
  private readonly states = inject(StateService);

  /**
   * The component's own instance, through `providers`: it is created and dropped with this frame.
   */
  protected readonly titleBar = inject(TitleBar);
  /**
   * The links are compared letter by letter with the router's address, so each has to be spelled
   * as `href` returns it.
   */
  protected readonly tabs = [
    { title: 'Home', icon: 'home-outline', link: '#/staffportal/staffhome', area: 'staff-home' },
    {
      title: 'Profile',
      icon: 'person-outline',
      link: '#/staffportal/profile',
      area: 'staff-profile',
    },
    {
      title: 'Inventory',
      icon: 'calendar-outline',
      link: '#/staffportal/schedule',
      area: 'staff-schedule',
    },
    {
      title: 'Dashboard',
      icon: 'bar-chart-outline',
      link: '#/staffportal/dashboard',
      area: 'staff-dashboard',
    },
    {
      title: 'Inbox',
      icon: 'mail-outline',
      link: '#/staffportal/masterDetail/messages',
      area: 'staff-message',
    },
    { title: 'Menu', icon: 'menu-outline', link: '#/tab/menu', area: 'tab-menu' },
  ];

  /**
   * Empty until the first area is entered.
   */
  protected readonly currentArea = signal('');
  private readonly address = signal<string | null>(null);
  /** Only behind the first page of a tab, and not after a reload. */
  protected readonly showsBackButton = computed(
    () => this.history.backView() && !this.tabs.some(({ link }) => link === this.address()),
  );

  constructor() {
    // Ionicons registers these under their names with hyphens, `homeOutline` as "home-outline". An
    // icon newly named in `tabs` has to be added here as well.
    addIcons({
      arrowBackOutline,
      barChartOutline,
      calendarOutline,
      homeOutline,
      mailOutline,
      menuOutline,
      personOutline,
    });
  }

  protected enter(area: string): void {
    this.currentArea.set(area);
    // The router's current state is no signal, so its address is copied into one; otherwise
    // `showsBackButton` would not follow a change of screen. "#/staffportal/weekView" matches no
    // tab, so the button appears there if the history has an earlier view.
    this.address.set(this.states.href(this.states.current));
  }

  protected goBack(): void {
    void this.backButton.goBack();
  }
}
