/*
 * Takes two banners through their life: shown, expanded, a link opened, and dismissed. The host
 * binds `banners` both ways, so the test reads from it what the toaster changed. Storage and
 * browser are replaced, and the steps build on each other, as the marks of closed banners stay in
 * the store until the end.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { SystemBrowser } from '../../../../platform/ports';
import { fakePlatform } from '../../../../testing/fake-platform';
import { type Banner, closedBanners, KqToaster } from './kq-toaster';

const banner = (id: string, body: string): Banner => ({
  id,
  type: 'info',
  title: `<b>Banner ${id}</b>`,
  body,
  colorClass: 'info-banner',
  collapsed: true,
});

@Component({
  imports: [KqToaster],
  template: '<kq-toaster [(options)]="banners" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Host {
  readonly banners = signal<readonly Banner[]>([
    banner('41', 'Read <a href="https://harbour.test/menu"><i>the menu</i></a>'),
    banner('42', '<img src="x" onerror="alert(1)">Recall'),
  ]);
}

describe('notification banners', () => {
  it('expand at a tap, open their links and stay closed once dismissed', async () => {
    const opened: string[] = [];
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({ settings: { closedNotifications: 'null' } }),
        { provide: SystemBrowser, useValue: { open: (url: string) => opened.push(url) } },
      ],
    });
    const fixture = TestBed.createComponent(Host);
    const { banners } = fixture.componentInstance;
    const page: HTMLElement = fixture.nativeElement;
    const tap = async (selector: string) => {
      page.querySelector<HTMLElement>(selector)!.click();
      await fixture.whenStable();
    };
    await fixture.whenStable();
    // The title's tags show as plain text, while the body is rendered as markup: its image is
    // there, but without `onerror`.
    expect(page.textContent).toContain('<b>Banner 41</b>');
    expect(page.querySelector('img')?.hasAttribute('onerror')).toBe(false);

    // The tap lands on the element inside the link. It opens the address and must not expand the
    // banner as well.
    await tap('a i');
    expect(opened).toEqual(['https://harbour.test/menu']);
    expect(banners()[0].collapsed).toBe(true);
    await tap('.title');
    expect(banners()[0].collapsed).toBe(false);

    await tap('[aria-label="Close <b>Banner 42</b>"]');
    expect(banners().map(({ id, collapsed }) => [id, collapsed])).toEqual([['41', false]]);
    const storage = TestBed.inject(LocalStorageService);
    // The store began with 'null', so this dismissal starts the record. Nobody had come with a
    // PIN, so the id stands alone.
    expect(storage.get('closedNotifications')).toBe('{"42":true}');

    // At a shared tablet the others have yet to read it.
    storage.set('userInfo', { userId: '1' });
    // The mark looked for is now '31 42', which the record does not have.
    storage.set('currentPersonId', '31');
    expect(closedBanners(storage)('42')).toBe(false);
    await tap('[aria-label="Close <b>Banner 41</b>"]');
    const isClosedFor = (personId: string) => {
      storage.set('currentPersonId', personId);
      return ['41', '42'].map(closedBanners(storage));
    };
    // Person 31 closed banner 41 only, and 32 closed none. Person 1 is the signed-in user, for
    // whom the plain mark '42' holds.
    expect(['31', '32', '1'].map(isClosedFor)).toEqual([
      [true, false],
      [false, false],
      [false, true],
    ]);
  });
});
