/*
 * Drives two sample screens through TestScreen, with answers and device parts replaced. The first
 * test follows the list through a failed and a successful change, then a failed read. The second
 * walks through the sign-up to its review page.
 */
import { TestBed } from '@angular/core/testing';
import { DevicePhotos } from '../../app/core/documents/device-photos';
import { DeviceFiles } from '../../platform/ports';
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { AddUserCtrl } from './add-user.ctrl';
import { AppController } from './item-list';

describe('the list of sample items', () => {
  const LIST = 'GET RestWebServiceManager/itemsListJSON';

  it('is read again after each change, and says which one failed', async () => {
    const screen = new TestScreen();
    // The PUT handler replaces this array and the GET handler reads it when asked, so an empty
    // list later proves a second read. The id is the number 1 here, yet the list is expected to
    // hold '1'.
    let items = [{ id: 1, description: 'Cup', price: '2' }];
    screen.server
      .on(LIST, () => ({ items }))
      .on('PUT RestWebServiceManager/items/update', () => void (items = []));
    const list = screen.control(AppController);
    await list.load();
    expect(list.appData()).toMatchObject([{ id: '1', description: 'Cup' }]);
    // No answer is set up for DELETE, which makes this change fail.
    await list.deleteData('1');
    expect(screen.dialogs.shown.at(-1)?.text).toBe('DELETE failed!');
    await list.updateData('1');
    expect(list.appData()).toEqual([]);
    // Takes the place of the earlier answer for the list.
    screen.server.on(LIST, () => status(500));
    await list.load();
    expect(screen.dialogs.shown.at(-1)?.text).toBe('GET failed!');
  });
});

describe('a sign-up that sends nothing', () => {
  it('keeps the photo when the camera is cancelled, and shows no password', async () => {
    const screen = new TestScreen();
    // One entry for each tap: the first gives a photo, the second null, as when the camera is
    // cancelled. A third tap would find the array used up.
    const taken = ['photos/1.jpg', null];
    const take = async () => taken.shift()!;
    Object.assign(TestBed.inject(DevicePhotos), { present: true, take });
    const viewAddress = async (name: string) => `blob:${name}`;
    Object.assign(TestBed.inject(DeviceFiles), { viewAddress });
    await screen.open(AddUserCtrl);
    // Both rounds expect the same address, so the second shows that null did not replace the
    // photo.
    for (let time = 0; time < 2; time++) {
      await screen.tap('Take Picture');
      expect(screen.page.querySelector('img')?.getAttribute('src')).toBe('blob:photos/1.jpg');
    }
    await screen.type('First Name', 'Ada');
    await screen.type('Password', 'secret');
    await screen.tap('Next');
    await screen.tap('Next');
    const review = screen.page.querySelector('dl')!.textContent;
    expect(review).toContain('Ada');
    expect(review).not.toContain('secret');
    expect(screen.page.querySelector('ion-title')?.textContent).toBe('Review Info');
  });
});
