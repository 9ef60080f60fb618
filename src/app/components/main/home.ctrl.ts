import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenArea } from '../../core/navigation/screen-area';

@Component({
  selector: 'home-screen',
  imports: [ScreenArea],
  template: 'home <screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCtrl {}
