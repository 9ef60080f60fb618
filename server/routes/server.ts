/*
 * Answers what an app asks about the server itself: whether it is up, whether an update is needed,
 * the help desk address and the lock screen picture.
 */
import { platePicture } from '../picture';
import { HELP_DESKS } from '../sample/corporates';
import type { Service } from '../service';

export function serverRoutes(service: Service): void {
  service.open('get', 'server/ping', () => ({ success: true }));

  // The platform and version in the path do not matter: `requiredUpdate` alone decides, and null
  // means none.
  service.open('get', 'version/checkAppVersion/:platform/:version', () =>
    service.requiredUpdate === null
      ? { needUpdate: false }
      : { needUpdate: true, message: service.requiredUpdate },
  );

  service.get('server/sso', (call) => ({
    corporateCode: call.query('corporateCode'),
    additionalConfiguration: JSON.stringify({
      freshdeskURL: HELP_DESKS[call.query('corporateCode')],
    }),
  }));

  service.page('lock-screen.png', () => platePicture());
}
