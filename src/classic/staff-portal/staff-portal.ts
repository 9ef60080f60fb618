import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  barChartOutline,
  calendarOutline,
  homeOutline,
  mailOutline,
  menuOutline,
  personOutline,
} from 'ionicons/icons';
import { ScreenArea } from '../../app/core/navigation/screen-area';

/** The earlier frame for staff: six tabs, each with an area of its own above the bar. */
@Component({
  selector: 'staff-portal',
  imports: [IonIcon, ScreenArea],
  templateUrl: './staff-portal.view.html',
  styleUrl: './staff-portal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffPortal {
  protected readonly tabs = [
    { title: 'Home', icon: 'home-outline', link: '#/staffportal/home', area: 'staff-home' },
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
      link: '#/staffportal/masterDetail-messages',
      area: 'staff-message',
    },
    { title: 'Menu', icon: 'menu-outline', link: '#/tab/menu', area: 'tab-menu' },
  ];

  constructor() {
    addIcons({
      barChartOutline,
      calendarOutline,
      homeOutline,
      mailOutline,
      menuOutline,
      personOutline,
    });
  }
}
