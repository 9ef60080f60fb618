import type { UsageAnalytics } from '../ports';

/** Keeps what the app tells about its use. */
export class SimulatedAnalytics implements UsageAnalytics {
  readonly present = true;
  collecting = false;
  userId: string | null = null;
  readonly screens: string[] = [];
  readonly userProperties: Record<string, string> = {};
  readonly events: { name: string; parameters: Record<string, string> }[] = [];

  startCollecting(): void {
    this.collecting = true;
  }

  setScreen(name: string): void {
    this.screens.push(name);
  }

  setUserId(id: string): void {
    this.userId = id;
  }

  setUserProperty(name: string, value: string): void {
    this.userProperties[name] = value;
  }

  logEvent(name: string, parameters: Record<string, string>): void {
    this.events.push({ name, parameters });
  }
}
