/*
 * Runs the attachments screen against a fake server whose records live in the stored array, so a
 * test can check both what was sent and what the server then holds. The popup opener is wrapped:
 * before a popup appears, a name is typed into its new photo and the whileNamed hook runs, which
 * lets a test leave the screen at that very moment. The cases cover naming, later changes, a
 * cancelled camera, unreadable photos, lost answers and failed deletions.
 */
import { TestBed } from '@angular/core/testing';
import type { Popup, PopupOptions } from '../../app/core/dialogs/dialogs';
import { Camera, DeviceFiles } from '../../platform/ports';
import type { FakeCamera } from '../../testing/fake-platform';
import { type SentRequest, settled, status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { type Attachment, newAttachment } from './attachment';
import { AttachmentsCtrl } from './attachments.ctrl';
import { NEW_PHOTO } from './photo-names';

const PATH = 'RestWebServiceManager/object/attachments';

describe('the photos of an object', () => {
  let screen: TestScreen;
  let stored: Attachment[];
  let whileNamed: () => void;
  const picture = `data:image/jpeg;base64,${btoa('photo')}`;
  const note = { ...newAttachment('5', 'data:image/jpeg;base64,Zm9v'), id: '1', name: 'Note' };
  // A popup without a text is listed by its title.
  const says = () => screen.dialogs.shown.map(({ text, title }) => text ?? title);
  // Each POST as path suffix, name and description: an empty suffix creates a photo, "/2" changes
  // the one with id 2.
  const bodies = () =>
    screen.server.requests
      .filter(({ method }) => method === 'POST')
      .map(({ path, body }) => [path.replace(PATH, ''), body.name, body.description]);
  // The place counts from 0 among the fields with this label, so 1 is the second photo's field.
  const leaveField = async (label: string, text: string, place: number) => {
    const field = screen.page.querySelectorAll<HTMLElement>(
      `:is(ion-input, ion-textarea)[placeholder="${label}"]`,
    )[place];
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
    field.dispatchEvent(new CustomEvent('ionBlur'));
    await screen.ready();
  };

  beforeEach(() => {
    stored = [note];
    whileNamed = () => undefined;
    screen = new TestScreen({ objectType: 'TRANSACTION', objectId: '5' });
    // The list is answered through a function, so each read sees what stored holds by then. The
    // void keeps the new length that push returns from becoming the answer.
    screen.server
      .on(`GET ${PATH}/TRANSACTION/5`, () => stored)
      .on(`POST ${PATH}`, ({ body }: SentRequest) => void stored.push({ ...body, id: '2' }))
      .on(`POST ${PATH}/2`, null);
    // Bound before the spy takes its place: the mock would otherwise call itself without end.
    const open = screen.dialogs.open.bind(screen.dialogs);
    vi.spyOn(screen.dialogs, 'open').mockImplementation((options: PopupOptions): Popup => {
      options.injector?.get(NEW_PHOTO).update((photo) => ({ ...photo, name: 'Typed' }));
      whileNamed();
      return open(options);
    });
  });

  it.each([
    ['Confirm', 'Typed'],
    ['Skip', ''],
  ])(
    '"%s" stores a new one under the name "%s", and each change in its place',
    async (button, name) => {
      screen.dialogs.answers['Name/Description'] = [button];
      await screen.open(AttachmentsCtrl);
      await screen.tap('Take a photo', 2);
      expect(stored[1]).toEqual({ ...newAttachment('5', picture), id: '2', name });
      await leaveField('description', 'Torn', 1);
      expect(bodies()).toEqual([
        ['', name, ''],
        ['/2', name, 'Torn'],
      ]);
    },
  );

  it.each([
    ['stores one whose screen is left while it is named', false, 2],
    ['stores none for the next person', true, 1],
  ])('%s', async (_, isHandedOver, count) => {
    await screen.open(AttachmentsCtrl);
    // Leaving the screen alone still stores the photo, which makes 2 with the note; when the
    // person has left as well, only the note remains.
    whileNamed = () => {
      screen.leave();
      if (isHandedOver) screen.dialogs.personLeft();
    };
    await screen.tap('Take a photo');
    await settled();
    expect(stored).toHaveLength(count);
  });

  it('adds nothing when the camera is cancelled', async () => {
    await screen.open(AttachmentsCtrl);
    (TestBed.inject(Camera) as FakeCamera).next = 'go back';
    await screen.tap('Take a photo');
    // No dialog at all, so a cancelled camera does not ask for a name either.
    expect([bodies(), says()]).toEqual([[], []]);
  });

  it('says that one could not be read', async () => {
    await screen.open(AttachmentsCtrl);
    vi.spyOn(TestBed.inject(DeviceFiles), 'read').mockRejectedValue(new Error('gone'));
    await screen.tap('Take a photo');
    expect([bodies(), says()]).toEqual([[], ['The photo could not be stored. Please try again.']]);
  });

  it('says that one is not stored, and stores it once with the next change', async () => {
    // The record is kept although the answer is a failure, as when a gateway loses the reply. The
    // next change must therefore go to "/2"; a second POST without an id would store the photo
    // twice.
    const take = ({ body }: SentRequest) => {
      stored.push({ ...body, id: '2' });
      return status(502);
    };
    screen.server.on(`POST ${PATH}`, take);
    await screen.open(AttachmentsCtrl);
    await screen.tap('Upload a photo');
    expect(says().at(-1)).toBe('The photo could not be stored. Please try again.');
    await leaveField('Name', 'Box', 1);
    expect(bodies()).toEqual([
      ['', 'Typed', ''],
      ['/2', 'Box', ''],
    ]);
  });

  it('puts one back that could not be deleted, and says so', async () => {
    stored.push({ ...note, id: '3' });
    await screen.open(AttachmentsCtrl);
    // No DELETE is answered yet, so this one fails and both items must still be there.
    await screen.tap('Delete');
    expect(says()).toEqual(['The photo could not be deleted. Please try again.']);
    expect(screen.page.querySelectorAll('ion-item')).toHaveLength(2);
    screen.server.on(`DELETE ${PATH}/1`, null);
    await screen.tap('Delete');
    expect(screen.page.querySelectorAll('ion-item')).toHaveLength(1);
  });
});
