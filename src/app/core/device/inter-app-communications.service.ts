import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { AppLauncher } from '../../../platform/ports';

interface SiblingApp {
  name: string;
  /** What the app is launched with. */
  scheme: string;
  available: boolean;
}

/** The sibling apps of the service on this device. */
@Injectable({ providedIn: 'root' })
export class InterAppCommunicationsService {
  readonly CORE = 'core';
  readonly TEAM_MEMBERS = 'team-members';
  readonly PRODUCTION_PLANNER = 'production-planner';

  private readonly launcher = inject(AppLauncher);
  private readonly storage = inject(LocalStorageService);
  private readonly apps: SiblingApp[] = [
    { name: this.CORE, scheme: 'quorvanecore://', available: false },
    { name: this.TEAM_MEMBERS, scheme: 'vidodoredezi://', available: false },
    { name: this.PRODUCTION_PLANNER, scheme: 'duduzozivoderevode://', available: false },
  ];

  /** Finds out which apps beside the current one can be launched. */
  init(currentApp: string): void {
    if (!currentApp) return;
    for (const app of this.apps) {
      if (app.name !== currentApp) void this.look(app);
    }
  }

  /** Opens a screen of another app, named by its state. */
  go(app: string, state: string): void {
    this.launch(app, 'state', state);
  }

  /** Opens a screen of another app, named by its address. */
  path(app: string, path: string): void {
    this.launch(app, 'path', path);
  }

  private async look(app: SiblingApp): Promise<void> {
    app.available = await this.launcher.canLaunch(app.scheme).catch(() => false);
  }

  /** The login token goes along, so that the person need not sign in again. */
  private launch(name: string, key: 'state' | 'path', target: string): void {
    const app = this.apps.find((sibling) => sibling.name === name);
    if (!app?.available || !target) return;
    const token = this.storage.get('accessToken') ?? '';
    const link = `${app.scheme}#/sso?token=${token}&${key}=${target}`;
    this.launcher.launch(link).then(
      (opened) => console.debug(`Launched ${name}:`, opened),
      () => console.warn(`${name} could not be launched`), // the failure may quote the link
    );
  }
}
