import { PhoneCamera } from './phone-camera';

describe('the camera of a phone', () => {
  const take = (outcome: object) =>
    new PhoneCamera({
      getPhoto: async () => {
        if (outcome instanceof Error) throw outcome;
        return outcome as never;
      },
    }).take({ source: 'library', quality: 80, width: 1024, height: 800 });

  it('gives a JPEG', async () => {
    const photo = await take({ base64String: btoa('photo'), format: 'jpeg' });
    expect([await photo!.text(), photo!.type]).toEqual(['photo', 'image/jpeg']);
  });

  it('tells a change of mind from a refusal and a failure', async () => {
    expect(await take(new Error('User cancelled photos app'))).toBeNull();
    await expect(take(new Error('User denied access to photos'))).rejects.toThrow('may not use');
    await expect(take(new Error('Out of memory'))).rejects.toThrow('Out of memory');
  });
});
