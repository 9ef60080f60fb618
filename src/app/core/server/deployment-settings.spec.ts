import { PATIENCE } from '../../../common/http/server-http';
import { loadDeployment } from './deployment-settings';

describe('the settings of a deployment', () => {
  it('do not keep the page empty when their answer never comes', async () => {
    vi.useFakeTimers();
    globalThis.deploymentAnswer = new Promise(() => undefined);
    try {
      const failed = expect(loadDeployment()).rejects.toThrow('no answer');
      await vi.advanceTimersByTimeAsync(PATIENCE);
      await failed;
    } finally {
      globalThis.deploymentAnswer = undefined;
      vi.useRealTimers();
    }
  });
});
