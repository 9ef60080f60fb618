import { Injectable } from '@angular/core';

type Context = object | ((name: string) => unknown);

/** Fills the placeholders of printer commands, such as `{name}` or `{product.description}`. */
@Injectable({ providedIn: 'root' })
export class PrintTemplateService {
  /** What is missing becomes visible in the text. */
  substitutePlaceholders(template: string, context: Context): string {
    return template.replace(/\{([A-Za-z._]*)\}/g, (_, name: string) =>
      typeof context === 'function' ? String(context(name) ?? '') : valueAt(name, context),
    );
  }
}

function valueAt(name: string, context: object): string {
  let value: unknown = context;
  for (const part of name.split('.')) {
    if (value === undefined || value === null) return `{${name}:${value} has no "${part}"}`;
    value = (value as Record<string, unknown>)[part];
  }
  return value === undefined ? `{${name}: undefined}` : String(value ?? '');
}
