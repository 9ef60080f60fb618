import { defineConfig } from 'vitest/config';

// These packages must share one copy of the router core with the app.
export default defineConfig({
  test: {
    server: { deps: { inline: [/@uirouter/, /@ionic/, /ionicons/, /@stencil/] } },
  },
});
