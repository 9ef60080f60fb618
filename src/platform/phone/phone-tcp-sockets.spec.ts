import { expect, it, vi } from 'vitest';
import { PhoneTcpSockets, type TcpSocketsPlugin } from './phone-tcp-sockets';

it('keeps the sockets of the native part apart', async () => {
  const heard = new Map<string, (event: object) => void>();
  const write = vi.fn(async () => undefined);
  const sockets = new PhoneTcpSockets({
    connect: async () => undefined,
    close: async () => undefined,
    write,
    addListener: async (event: string, hear: (event: object) => void) => heard.set(event, hear),
  } as unknown as TcpSocketsPlugin);
  const events = () => ({ data: vi.fn(), closed: vi.fn(), failed: vi.fn() });
  const [first, second] = [events(), events()];
  const pass = sockets.connect('10.0.0.1', 9100, 30, first);
  const pastry = sockets.connect('10.0.0.2', 9100, 30, second);
  await Promise.all([pass.opened, pastry.opened]);

  await pastry.write(Uint8Array.of(94, 196));
  expect(write).toHaveBeenCalledWith({ socket: 2, bytes: 'XsQ=' });
  heard.get('data')!({ socket: 2, bytes: 'XsQ=' });
  expect(second.data).toHaveBeenCalledWith(Uint8Array.of(94, 196));
  heard.get('closed')!({ socket: 1, error: 'Broken pipe' });
  expect(first.failed).toHaveBeenCalledOnce();
  expect([pass.isOpen, pastry.isOpen]).toEqual([false, true]);
  expect(second.closed).not.toHaveBeenCalled();
});

it('says that this build cannot reach the network', () => {
  const sockets = new PhoneTcpSockets();
  expect(sockets.present).toBe(false);
  expect(() => sockets.connect('10.0.0.1', 9100, 30, {} as never)).toThrow('TcpSockets');
});
