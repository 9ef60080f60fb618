import { defineConfig } from 'vitest/config';

// These packages must share one copy of the router core with the app.
export default defineConfig({
  test: {
    // Generous, for machines that do other work too; only a failing test waits this long.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    server: { deps: { inline: [/@uirouter/, /@ionic/, /ionicons/, /@stencil/] } },
  },
});
