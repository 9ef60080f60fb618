import { inject, Injectable } from '@angular/core';
import { UrlService } from '@uirouter/core';
import { watchNavigation } from '../navigation/navigation';

/** Turns the loaded page into a running app, in a fixed order. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly urls = inject(UrlService);

  constructor() {
    watchNavigation();
  }

  run(): void {
    this.urls.listen();
    this.urls.sync();
  }
}
