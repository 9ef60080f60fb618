/*
 * Runs `DevicePhotos` against a fake camera, files in memory and a stored list of two earlier
 * photos, of which only the second is unsent. The status bar and the dialogs both write to `told`,
 * so one array shows what happened and in which order. Files are put in place before a test
 * injects the service, because its constructor already cleans up.
 */
import { TestBed } from '@angular/core/testing';
import { AppLifecycle, Camera, DeviceFiles, type PhotoWanted } from '../../../platform/ports';
import {
  type FakeCamera,
  type FakeLifecycle,
  fakePlatform,
  type MemoryFiles,
} from '../../../testing/fake-platform';
import { StatusBarUtility } from '../device/status-bar-utility';
import { Dialogs } from '../dialogs/dialogs';
import { ResumePolicy } from '../session/resume-policy';
import { DevicePhotos } from './device-photos';

describe('photos of the device', () => {
  const wanted: PhotoWanted = { source: 'camera', quality: 85, width: 1920, height: 1080 };
  // One object for all tests; `take` sets it back to false at its end, whatever the outcome.
  const resumePolicy = { suspended: false };
  let told: string[];
  let files: MemoryFiles;
  let camera: FakeCamera;

  beforeEach(() => {
    told = [];
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({
          settings: {
            photoFiles: 'photos/1.jpg,photos/2.jpg',
            unsentPhotos: '[{ "file": "photos/2.jpg" }]',
          },
        }),
        { provide: ResumePolicy, useValue: resumePolicy },
        { provide: StatusBarUtility, useValue: { resetStatusBar: () => told.push('bar reset') } },
        {
          provide: Dialogs,
          useValue: { alert: async ({ title }: { title: string }) => told.push(title) },
        },
      ],
    });
    files = TestBed.inject(DeviceFiles) as MemoryFiles;
    files.files.set('photos/1.jpg', new Blob());
    files.files.set('photos/2.jpg', new Blob());
    camera = TestBed.inject(Camera) as FakeCamera;
  });

  it('keeps each under a name of its own, and of those of earlier runs only what is unsent', async () => {
    const photos = TestBed.inject(DevicePhotos);
    const file = await photos.take(wanted);
    // The first photo went when the service was created, as it is in `photoFiles` but not in
    // `unsentPhotos`.
    expect([...files.files.keys()]).toEqual(['photos/2.jpg', file]);
    expect(await files.readText(file!)).toBe('photo');
    expect(told).toEqual(['bar reset']);
  });

  // The bar comes before the message, because `openCamera` tidies up before its error reaches
  // `take`. Going back is the person's own choice and needs no message.
  it.each([
    ['go back', 'camera', ['bar reset']],
    ['refuse', 'camera', ['bar reset', 'No Access to the Camera']],
    ['refuse', 'library', ['bar reset', 'No Access to Your Photos']],
  ] as const)('answers "%s" at the %s with no photo', async (next, source, expected) => {
    camera.next = next;
    expect(await TestBed.inject(DevicePhotos).take({ ...wanted, source })).toBeNull();
    expect(told).toEqual(expected);
  });

  it('says that a full device took no photo, and leaves no half of it', async () => {
    // Stands for a device that runs full midway: three of the five characters of "photo" are there
    // when the write fails.
    files.write = async (name) => {
      files.files.set(name, new Blob(['pho']));
      throw new Error('No space left on device');
    };
    expect(await TestBed.inject(DevicePhotos).take(wanted)).toBeNull();
    expect(told).toEqual(['bar reset', 'Error']);
    expect([...files.files.keys()]).toEqual(['photos/2.jpg']);
  });

  it('suspends the resume policy until the app is back', async () => {
    const suspendedAtResume: boolean[] = [];
    const lifecycle = TestBed.inject(AppLifecycle) as FakeLifecycle;
    lifecycle.onResume(() => suspendedAtResume.push(resumePolicy.suspended));
    await TestBed.inject(DevicePhotos).take(wanted);
    lifecycle.resume();
    // The first value is from the return out of the camera, while `take` still holds the policy;
    // the second is from the `resume` above, after `take` has ended.
    expect(suspendedAtResume).toEqual([true, false]);
  });
});
