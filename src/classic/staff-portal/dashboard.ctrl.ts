/*
 * Draws a sample dashboard from fixed content: cards, two lists of links and a feed of eight equal
 * entries made from a literal array. It loads nothing and keeps no state. The links are rendered
 * by PortalLinks, where having an address decides whether a row can be tapped.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { SampleMark } from '../samples/sample-mark';
import { PortalLinks } from './portal-links';

/** A picture of what somebody's day could look like. */
@Component({
  selector: 'portal-dashboard',
  imports: [FrameTitle, IonContent, PortalLinks, SampleMark],
  template: `
    <ng-container *frameTitle>Dashboard</ng-container>
    <ion-content>
      <div class="column">
        <sample-mark />
        <section class="card">
          <h2>Task Progress</h2>
          <img src="images/logo-mark.svg" alt="" />
        </section>
        <h2>Quick Links</h2>
        <portal-links [links]="quickLinks" />
        <section class="card">
          <h2>About</h2>
          <p>John Smith<br />Front of House</p>
        </section>
        <portal-links
          [links]="[{ title: 'Messages', to: '#/staffportal/masterDetail/messages' }]"
        />
        <section class="card">
          <h2>Activity Feed</h2>
          @for (event of [1, 2, 3, 4, 5, 6, 7, 8]; track event) {
            <div>
              <h3>Title goes here</h3>
              <p>Description of event.</p>
            </div>
          }
        </section>
      </div>
    </ion-content>
  `,
  styleUrl: './portal-page.css',
  styles: `
    img {
      height: 96px;
      margin: 0 auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DashboardCtrl {
  /**
   * None of these has an address, so PortalLinks shows them disabled, unlike the link to the
   * messages in the template. It also tracks its rows by title, so titles in one list should
   * differ.
   */
  protected readonly quickLinks = [
    { title: 'Add New Note' },
    { title: 'Go To Payroll' },
    { title: 'App Help' },
  ];
}
