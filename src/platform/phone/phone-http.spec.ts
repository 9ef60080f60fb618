import { PhoneHttp } from './phone-http';

it.each([
  [{ status: 200, headers: {}, data: `${btoa('pho')}\n${btoa('to!')}` }, [200, null, 'photo!']],
  [{ status: 302, headers: { location: '/there' }, data: '' }, [302, '/there', '']],
  [{ status: 307, headers: { LOCATION: '/there' }, data: 'Moved.' }, [307, '/there', '']],
  [{ status: 404, headers: {}, data: { message: 'Gone' } }, [404, null, '']],
])('makes a response of the answer %j', async (answer, expected) => {
  const phone = new PhoneHttp({ get: async () => ({ ...answer, url: '' }) as never });
  const response = await phone.get('http://server.test/', {});
  expect([response.status, response.headers.get('Location'), await response.text()]).toEqual(
    expected,
  );
});
