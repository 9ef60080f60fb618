import { readPhoneSecrets, readPhoneSettings } from './phone-stores';

/** Stands in for the plugin: the first write takes longest, the next ones overtake it if they can. */
class SlowPreferences {
  private delay = 20;

  constructor(readonly stored: Record<string, string>) {}

  keys = async () => ({ keys: Object.keys(this.stored) });
  get = async ({ key }: { key: string }) => ({ value: this.stored[key] ?? null });
  set = async ({ key, value }: { key: string; value: string }) => {
    await this.wait();
    if (value === 'refused') throw new Error('The phone is full');
    this.stored[key] = value;
  };
  remove = async ({ key }: { key: string }) => {
    await this.wait();
    delete this.stored[key];
  };

  private wait(): Promise<void> {
    const delay = this.delay;
    this.delay = 0;
    return new Promise((resolve) => setTimeout(resolve, delay));
  }
}

it('reads the settings whole and writes every change in order, past one that fails', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue();
  const plugin = new SlowPreferences({ version: '3.9.0', selectedEnv: 'beta' });
  const settings = await readPhoneSettings(plugin);
  expect(settings.get('version')).toBe('3.9.0');

  const slowest = settings.set('currentCompanyId', '7');
  void settings.set('currentCompanyId', 'refused');
  void settings.set('currentCompanyId', '8');
  void settings.remove('selectedEnv');
  expect([settings.get('currentCompanyId'), settings.get('selectedEnv')]).toEqual(['8', null]);

  await slowest;
  await settings.written();
  expect(plugin.stored).toEqual({ version: '3.9.0', currentCompanyId: '8' });
  expect(told).toHaveBeenCalledOnce();
});

it.each([
  { freshInstallation: false, token: 'kitchen-token' },
  { freshInstallation: true, token: null },
])('reads the secrets: $token, fresh installation $freshInstallation', async (installed) => {
  const kept = new Map([
    ['accessToken', 'kitchen-token'],
    ['PIN', 'unreadable'],
  ]);
  const secrets = await readPhoneSecrets(
    {
      keys: async () => [...kept.keys()],
      getItem: async (key) => {
        if (kept.get(key) === 'unreadable') throw new Error('No key for this value');
        return kept.get(key) ?? null;
      },
      setItem: async (key, value) => void kept.set(key, value),
      removeItem: async (key) => void kept.delete(key),
      clear: async () => kept.clear(),
    },
    installed.freshInstallation,
  );
  expect(secrets.get('accessToken')).toBe(installed.token);
  expect(secrets.get('PIN')).toBeNull();
});
