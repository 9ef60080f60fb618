/*
 * Finds accounts, opens and ends sessions, changes passwords and tells the app who is signed in.
 * Signing in takes two steps: the email address gives a list of accounts, and login then takes the
 * id of one of them with its password. The routes made with service.open serve both steps and do
 * not use a signed-in person. Login and the PIN route open sessions in world.sessions, and
 * invalidateToken expires them. A wrong password is an ordinary answer with success false, not a
 * Refusal.
 */
import { hashPassword, passwordMatches } from '../passwords';
import type { Call, Service } from '../service';
import type { Person } from '../sample/people';

export function signInRoutes(service: Service): void {
  service.open('post', 'security/userAccount/list', (call) => ({
    accounts: accountsOf(call).map((person) => {
      const outlet = call.world.homeOf(person);
      return {
        personId: person.id,
        corporateName: call.world.corporateOf(outlet).name,
        outletName: outlet.name,
        disabled: person.account!.disabled,
      };
    }),
  }));

  service.open('post', 'security/userAccount/login', (call) => {
    const password = call.text('password');
    const person = call.world.person(call.id('userId'));
    // An unknown person, one without an account and a wrong password all get the same answer,
    // which does not reveal which it was.
    if (!person?.account || !passwordMatches(password, person.account.passwordHash)) {
      return { success: false, message: 'This password does not fit the account.' };
    }
    // Tested after the password, so only somebody who knows it learns that the account is closed.
    if (person.account.disabled) {
      return { success: false, message: 'This account is closed.\nPlease ask your manager.' };
    }
    return {
      success: true,
      message: person.account.message,
      loginToken: call.world.sessions.open(person.id),
    };
  });

  service.open('put', 'security/resetPassword', (call) =>
    accountsOf(call).length > 0
      ? { success: true }
      : { success: false, message: 'There is no account with this email address.' },
  );

  service.put('security/updatePassword', ({ person, body }) => {
    const refusal = (message: string) => ({ success: false, status: 'FAIL', message });
    const [oldPassword, newPassword] = [body.oldPassword, body.newPassword].map(String);
    if (!person.account) return refusal('SYSTEM_ERROR');
    if (!passwordMatches(oldPassword, person.account.passwordHash)) {
      return refusal('OLD_PASSWORD_INCORRECT');
    }
    // Six characters are enough and five are not, the same limit as at sign-up. The old password
    // is checked first, so its error wins when both are wrong.
    if (newPassword.length < 6) return refusal('NEW_PASSWORD_INVALID');
    person.account.passwordHash = hashPassword(newPassword);
    return { success: true, status: 'OK', message: 'Your password has been changed.' };
  });

  service.get('security/userAccount/current', ({ person, world }) => {
    // The person's home outlet decides the corporate, and with it the locale.
    const outlet = world.homeOf(person);
    const corporate = world.corporateOf(outlet);
    return {
      userId: person.id,
      userName: person.employee.displayName,
      companyId: outlet.id,
      companyName: outlet.name,
      corporateId: corporate.id,
      corporateName: corporate.name,
      locale: corporate.locale,
    };
  });

  // With the PIN that the person's own device is to keep.
  service.get('security/user/:personId', (call) => {
    const { id, employee, roles, account, outletIds } = call.myself(call.param('personId'));
    return {
      id,
      firstName: employee.firstName,
      lastName: employee.lastName,
      username: account?.email ?? null,
      pin: employee.pin,
      userRoles: roles.map((role) => ({ id: role.id, name: role.name })),
      allowedCompanies: outletIds.map((outletId) => call.world.outlet(outletId)),
    };
  });

  service.put('security/loginToken/refresh', () => ({ valid: true }));

  // A shared tablet works on under the token of whoever entered a PIN.
  service.post('security/subUserLoginToken/:personId', (call) => ({
    token: call.world.sessions.open(call.staff(call.param('personId')).id),
  }));

  service.post('security/invalidateToken/:token', (call) => {
    call.world.sessions.expire(call.param('token'));
    return { success: true };
  });
}

/**
 * Compares the trimmed, lower-case input with the stored address as it stands, so addresses have
 * to be stored in lower case, as sign-up does. Those who have left or have no account never match,
 * which is why the list above can rely on the account.
 */
function accountsOf(call: Call): Person[] {
  const email = call.text('email').trim().toLowerCase();
  return call.world.people.filter(({ account, gone }) => account?.email === email && !gone);
}
