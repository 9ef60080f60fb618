import { ChangeDetectionStrategy, Component, effect, inject, input } from '@angular/core';
import { CURRENT_SCREEN } from '../navigation/current-screen';
import { BottomMenu } from '../widgets/bottom-menu/bottom-menu';
import { PhotoView } from '../widgets/bottom-menu/photo-view';
import type { RecordPhotos } from './record-photos';

/** The menu of a record's photos, and the one that is looked at. Both close when their screen is left. */
@Component({
  selector: 'photo-menu',
  imports: [BottomMenu, PhotoView],
  template: `
    <bottom-menu
      [options]="photos().menu()"
      (optionsChange)="$event.show || photos().closeMenu()"
      (openPhotoModal)="photos().open($event)"
    />
    <photo-view [(modalItem)]="photos().opened" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhotoMenu {
  readonly photos = input.required<RecordPhotos>();

  constructor() {
    const { shown } = inject(CURRENT_SCREEN);
    effect(() => {
      const photos = this.photos();
      // Either may also come up after the screen has been left.
      if (shown() || (!photos.menuShown() && !photos.opened())) return;
      photos.closeMenu();
      photos.opened.set(null);
    });
  }
}
