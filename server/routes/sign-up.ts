/*
 * Checks the whole form first, then builds the corporate, its outlet and the owner, and only then
 * adds them to the world. The ids of all three are derived from one number. The session is opened
 * last, so the answer already holds a login token and no separate login follows.
 */
import { hashPassword } from '../passwords';
import { dollars, makeOutlet, OUTLET_TYPE, type Corporate } from '../sample/corporates';
import { makePerson, salaried } from '../sample/people';
import { sampleRoles } from '../sample/roles';
import { defaultSettings } from '../sample/settings';
import { ukWords } from '../sample/words';
import { Refusal, type Service } from '../service';
import { permissionOf } from './permissions';

/** Opens a corporate with one outlet for a new customer, and signs them in. */
export function signUpRoutes(service: Service): void {
  service.open('post', 'RestWebServiceManager/trial/signup', (call) => {
    const { world } = call;
    const email = call.text('email').trim().toLowerCase();
    const password = call.text('password');
    const name = call.text('companyName');
    const fullName: [string, string] = [call.text('firstName'), call.text('lastName')];
    // Asks only for an @ with something on both sides and no spaces.
    if (!/^\S+@\S+$/.test(email)) throw new Refusal(400, 'This is no email address.');
    if (password.length < 6) throw new Refusal(400, 'A password has at least 6 characters.');
    if (world.staff.some((person) => person.account?.email === email)) {
      throw new Refusal(409, 'There is already an account with this email address.');
    }

    // With 4 corporates this is 105, which gives the corporate 10500000000, the outlet
    // 10500000001, the person 1051 and the code TRIAL105. The numbers stay unique as long as
    // corporates are only added.
    const number = 101 + world.corporates.length;
    const roles = sampleRoles();
    const corporate: Corporate = {
      id: `${number}00000000`,
      code: `TRIAL${number}`,
      name,
      locale: 'en_GB',
      currency: dollars,
      words: ukWords,
      roles,
    };
    const outlet = makeOutlet(
      `${number}00000001`,
      { headOffice: corporate.id },
      name,
      'MAIN',
      OUTLET_TYPE.outlet,
    );
    const person = makePerson(`${number}1`, fullName, 'Owner', outlet.id, {
      roles: [roles[0]],
      payType: salaried,
      pin: null,
      account: { email, passwordHash: hashPassword(password), disabled: false },
    });
    world.corporates.push(corporate);
    world.outlets.push(outlet);
    // A copy, so that setting a value for this outlet does not change the defaults.
    world.settings[outlet.id] = { ...defaultSettings };
    world.people.push(person);

    return {
      loginToken: world.sessions.open(person.id),
      userId: person.id,
      userPIN: person.employee.pin,
      permission: permissionOf(person),
      allowedCompanies: [outlet],
    };
  });
}
