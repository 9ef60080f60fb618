import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenArea } from '../../core/navigation/screen-area';

@Component({
  selector: 'oops-screen',
  imports: [ScreenArea],
  template: 'oops <screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OopsController {}
