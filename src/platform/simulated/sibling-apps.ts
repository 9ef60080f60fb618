import type { AppLauncher } from '../ports';

/** Other apps on the phone, known by the schemes that they open, such as "vidodoredezi://". */
export class SiblingApps implements AppLauncher {
  private readonly installed = new Set<string>();
  /** Addresses that this app has opened another one with. */
  readonly launched: string[] = [];

  install(scheme: string): void {
    this.installed.add(scheme);
  }

  uninstall(scheme: string): void {
    this.installed.delete(scheme);
  }

  async canLaunch(scheme: string): Promise<boolean> {
    return this.installed.has(scheme);
  }

  async launch(url: string): Promise<boolean> {
    const known = [...this.installed].some((scheme) => url.startsWith(scheme));
    if (known) this.launched.push(url);
    return known;
  }
}
