/*
 * Renders the photo component and plays the browser's part by sending `load` and `error` events to
 * its image. Each test sets inputs, waits until the view has settled, then asks whether the photo
 * or the icon is shown. The second test also keeps hold of former image elements, to tell a
 * replaced image from one that was reused.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { PersonPhoto } from './person-photo';

describe('photo of a person', () => {
  let page: HTMLElement;
  let set: (inputs: Partial<Record<'personId' | 'address' | 'time', unknown>>) => Promise<void>;
  const image = () => page.querySelector('img');
  /** Whether the photo can be seen; else the icon is there. */
  const isSeen = () => {
    // Each query also checks that icon and photo exclude each other. Without an image the class is
    // missing too, so the icon must be there.
    expect(!!page.querySelector('ion-icon')).toBe(!image()?.classList.contains('there'));
    return !page.querySelector('ion-icon');
  };

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), ...fakePlatform()] });
    TestBed.inject(ApiService).setBaseUrl('http://server.test/rest/');
    const fixture = TestBed.createComponent(PersonPhoto);
    page = fixture.nativeElement as HTMLElement;
    set = async (inputs) => {
      for (const [name, value] of Object.entries(inputs)) {
        fixture.componentRef.setInput(name, value);
      }
      await fixture.whenStable();
    };
  });
  // The default is looked up at each call, so it is the image shown at that moment. `set({})`
  // changes no input and just waits for the view to follow the event.
  const tell = async (event: 'load' | 'error', of = image()) => {
    of!.dispatchEvent(new Event(event));
    await set({});
  };

  it('gives way to the icon where there is none, or it cannot be loaded', async () => {
    await set({ address: null });
    expect([image(), isSeen()]).toEqual([null, false]);
    await set({ address: 'https://harbour.test/rosa.jpg' });
    expect(isSeen()).toBe(false);
    await tell('load');
    expect(isSeen()).toBe(true);
    // Another address counts as another person, so the photo seen before no longer vouches for
    // this one.
    await set({ address: 'https://harbour.test/kwame.jpg' });
    await tell('error');
    expect(isSeen()).toBe(false);
  });

  it('never shows the former person, however late that photo comes', async () => {
    await set({ personId: '7', time: 1 });
    const former = image();
    await set({ personId: '8' });
    expect(image()).not.toBe(former);
    // The image of 7 has left the page by now, but its event can still come. It must not uncover
    // the image of 8, which has not loaded.
    await tell('load', former);
    expect(isSeen()).toBe(false);
    await tell('load');
    expect(image()?.src).toBe('http://server.test/rest/hrm/employees/avatar/8?v=1');

    // Their own former photo stays until the new one is there.
    const theirs = image();
    // Just `?v=` changes, and that is cut off before persons are compared. So the element is kept
    // and stays visible while its `src` moves on to the new address.
    await set({ time: 2 });
    expect([image(), isSeen()]).toEqual([theirs, true]);
    expect(theirs?.src).toMatch(/v=2$/);
  });
});
