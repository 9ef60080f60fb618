import { keepFilesOpen } from './keep-files-open';

it('touches every file that is open, long before a private window lets go of it', async () => {
  vi.useFakeTimers();
  const touched: string[] = [];
  const closed = new Set<string>();
  class Handle {
    constructor(private readonly name: string) {}
    async createSyncAccessHandle() {
      const getSize = () => {
        if (closed.has(this.name)) throw new Error('InvalidStateError');
        return touched.push(this.name);
      };
      return { getSize };
    }
  }
  keepFilesOpen(Handle.prototype);
  for (const name of ['data', 'log']) await new Handle(name).createSyncAccessHandle();
  vi.advanceTimersByTime(60_000);
  closed.add('log');
  vi.advanceTimersByTime(120_000);
  expect(touched).toEqual(['data', 'log', 'data', 'data']);
  vi.useRealTimers();
});
