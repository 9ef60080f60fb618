import { passwordMatches } from '../passwords';
import { Refusal, type Service } from '../service';

export function pinRoutes(service: Service): void {
  service.post('security/updatePIN/:personId', (call) => {
    const { employee } = call.myself(call.param('personId'));
    const pin = call.text('pin');
    if (!/^\d{4}$/.test(pin)) throw new Refusal(400, 'A PIN has four digits.');
    employee.pin = pin;
    return { success: true };
  });

  // On a shared tablet, also a manager's PIN while one of the staff is signed in.
  service.get('security/verifyPIN', (call) => {
    const { employee } = call.colleague(call.query('personId'));
    return employee.pin !== null && employee.pin === call.query('pin')
      ? { result: 'SUCCESS', payload: null }
      : { result: 'ERROR', payload: 'This PIN is not right. Please try again.' };
  });

  // A colleague confirms something on the spot, by password or PIN.
  service.post('security/auth', (call) => {
    const { employee, account } = call.colleague(call.id('userId'));
    const { password, pin } = call.body;
    const accepted = password
      ? account !== null && passwordMatches(String(password), account.passwordHash)
      : employee.pin !== null && employee.pin === pin;
    return { result: accepted ? 'SUCCESS' : 'FAIL' };
  });
}
