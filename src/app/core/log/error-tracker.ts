import { inject, Injectable } from '@angular/core';
import { FETCH } from '../../../common/http/server-http';
import { DEPLOYMENT } from '../server/deployment-settings';
import { postJson } from './post-json';

const KEPT_LINES = 50;

/** Takes events, where the deployment names a service for them, with what led up to each. */
@Injectable({ providedIn: 'root' })
export class ErrorTracker {
  private readonly address = inject(DEPLOYMENT).errorTrackerAddress;
  private readonly fetch = inject(FETCH);
  private readonly metadata: Record<string, string> = {};
  private configuration: object = {};
  private lines: string[] = [];

  get present(): boolean {
    return Boolean(this.address);
  }

  configure(configuration: object): void {
    this.configuration = configuration;
  }

  setMetadata(name: string, value: string): void {
    this.metadata[name] = value;
  }

  /** A line of the console that goes out with the next event. */
  log(line: string): void {
    this.lines = [...this.lines, line].slice(-KEPT_LINES);
  }

  track(event: string): void {
    if (!this.address) return;
    const { configuration, metadata, lines } = this;
    this.lines = [];
    const record = { event, ...configuration, metadata, console: lines };
    postJson(this.fetch, this.address, record).catch((error: unknown) => {
      console.warn('Error tracker:', error);
    });
  }
}
