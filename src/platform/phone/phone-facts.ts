import { App } from '@capacitor/app';
import { Device } from '@capacitor/device';
import { localeName } from '../locale-name';
import type { DeviceFacts } from '../ports';

export async function readPhoneFacts(): Promise<DeviceFacts> {
  const [info, id, language] = await Promise.all([
    Device.getInfo(),
    Device.getId(),
    Device.getLanguageTag(),
  ]);
  return {
    hasDevice: true,
    platform: info.platform === 'ios' ? 'ios' : 'android',
    uuid: id.identifier,
    model: info.model,
    localeName: localeName(language.value),
    preferredLanguage: language.value,
    installedVersion: async () => (await App.getInfo()).version,
    description: async () => ({ ...(await Device.getInfo()), uuid: id.identifier }),
  };
}
