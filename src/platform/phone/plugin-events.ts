import type { PluginListenerHandle } from '@capacitor/core';

/** The way to stop listening, at once, where a plugin hands it out later. */
export function stopListening(handle: Promise<PluginListenerHandle>): () => void {
  return () => void handle.then((listener) => listener.remove());
}
