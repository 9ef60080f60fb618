import { inject, Injectable } from '@angular/core';
import { TrackService } from '../../../../core/log/track.service';
import { asJson } from '../../../../domain/printing/printer-failures';

/** Every step of the edit screen, for those who look into a printer that cannot be reached. The wizard has no such log. */
@Injectable()
export class EditorLog {
  private readonly track = inject(TrackService);

  debug(operation: string, description: string, content?: unknown): void {
    this.track.debug(...entry(operation, description, content));
  }

  error(operation: string, description: string, content?: unknown): void {
    this.track.error(...entry(operation, description, content));
  }

  critical(operation: string, description: string, content?: unknown): void {
    this.track.critical(...entry(operation, description, content));
  }
}

function entry(operation: string, description: string, content?: unknown) {
  const text = typeof content === 'string' ? content : content && asJson(content);
  return [`EditPrinterController::${operation}`, description, text] as [string, string, string?];
}
