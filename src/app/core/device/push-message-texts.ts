import type { DeviceFacts, PushMessage } from '../../../platform/ports';

export interface MessageTexts {
  title: string;
  body: string;
}

interface AppleTexts {
  alert?: { title?: string | null; body?: string | null } | null;
}

/** What the question about a message shows of it; what is missing is empty. */
export function messageTexts(
  message: PushMessage,
  platform: DeviceFacts['platform'],
): MessageTexts {
  if (platform !== 'ios') {
    return text(message['title'], message['text'] ?? message['body']);
  }
  const alert = (message['aps'] as AppleTexts | null | undefined)?.alert;
  if (!alert) return text('', '');
  return text(message['title'] ?? alert.title, message['text'] ?? alert.body);
}

function text(title: unknown, body: unknown): MessageTexts {
  return { title: String(title ?? ''), body: String(body ?? '') };
}
