import { Listeners } from '../listeners';
import type { AppLifecycle } from '../ports';

/** What the phone's system tells the app. */
export class SimulatedApp implements AppLifecycle {
  private readonly resumes = new Listeners();
  private readonly pauses = new Listeners();
  private readonly backPresses = new Listeners();
  private readonly links = new Listeners<string>();
  private linksBeforeFirstListener: string[] = [];

  constructor(private readonly hasBackButton = true) {}

  resume(): void {
    this.resumes.tell();
  }

  pause(): void {
    this.pauses.tell();
  }

  pressBack(): void {
    if (!this.hasBackButton) throw new Error('This phone has no back button');
    if (this.backPresses.none) history.back();
    else this.backPresses.tell();
  }

  /** Another app opens this one with an address. */
  openLink(url: string): void {
    if (this.links.none) this.linksBeforeFirstListener.push(url);
    else this.links.tell(url);
  }

  onResume(listener: () => void): () => void {
    return this.resumes.add(listener);
  }

  onPause(listener: () => void): () => void {
    return this.pauses.add(listener);
  }

  onBackButton(listener: () => void): () => void {
    return this.backPresses.add(listener);
  }

  onIncomingLink(listener: (url: string) => void): () => void {
    const stop = this.links.add(listener);
    const waiting = this.linksBeforeFirstListener;
    this.linksBeforeFirstListener = [];
    for (const url of waiting) listener(url);
    return stop;
  }

  /** Leaves an empty page, as an app that has ended does nothing more. */
  exit(): void {
    if (this.hasBackButton) location.replace('about:blank');
  }
}
