import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenArea } from '../../core/navigation/screen-area';

@Component({
  selector: 'main-screen',
  imports: [ScreenArea],
  template: 'main <screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainController {}
