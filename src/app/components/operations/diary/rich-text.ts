import { signal } from '@angular/core';
import { Editor } from '@tiptap/core';
import { Image } from '@tiptap/extension-image';
import { Link } from '@tiptap/extension-link';
import { TableKit } from '@tiptap/extension-table';
import { TextAlign } from '@tiptap/extension-text-align';
import { Color, FontSize, TextStyle } from '@tiptap/extension-text-style';
import type { Node } from '@tiptap/pm/model';
import { StarterKit } from '@tiptap/starter-kit';

/** Stands within the formats of its text: what is in the link itself does not last. */
const FormattedLink = Link.extend({ priority: 10 }).configure({
  openOnClick: false,
  HTMLAttributes: { target: null, rel: null },
});

const LEFT = 'left';

/** In place of a style: what is selected has several. */
export const MIXED = 'mixed';

/** The text of an entry while it is written. Views may read it: it changes with text and selection. */
export class RichText {
  private readonly editor: Editor;
  private readonly changes = signal(0);
  readonly isEditable = signal(true);

  constructor(place: HTMLElement, html: string, tapped: (tap: Event) => void) {
    this.editor = new Editor({
      element: place,
      extensions: [
        StarterKit.configure({ link: false }),
        FormattedLink,
        TextStyle,
        Color,
        FontSize,
        TextAlign.configure({ types: ['heading', 'paragraph'] }),
        // Written elsewhere: what the editor did not know would be gone after a save.
        Image.configure({ inline: true, allowBase64: true }),
        TableKit,
      ],
      // An empty line holds a line break, so that it has a height wherever it is shown.
      content: html.replace(/(<p[^>]*>)<br>(?=<\/p>)/g, '$1'),
      editorProps: {
        handleDOMEvents: { click: (_, tap) => tapped(tap) },
        attributes: { role: 'textbox', 'aria-multiline': 'true', 'aria-label': 'Diary content' },
      },
      onTransaction: () => this.changes.update((count) => count + 1),
    });
  }

  html(): string {
    // Behind a list, a heading or a table the editor adds a line to go on in.
    const html = this.editor.getHTML().replace(/([^p]>)<p><\/p>$/, '$1');
    return html.replace(/(<p[^>]*>)(?=<\/p>)/g, '$1<br>');
  }

  isEmpty(): boolean {
    return !this.editor.getText().trim();
  }

  setEditable(isEditable: boolean): void {
    this.isEditable.set(isEditable);
    this.editor.setEditable(isEditable);
  }

  /** Whether the selection has this format. */
  has(format: string): boolean {
    this.changes();
    return this.editor.isActive(format);
  }

  /** Empty for the usual one. */
  style(name: 'color' | 'fontSize'): string {
    this.changes();
    const styleIn = (style?: Record<string, unknown>) => asChosen(String(style?.[name] ?? ''));
    // What is typed next may have another style than the text around it.
    if (this.editor.state.selection.empty) return styleIn(this.editor.getAttributes('textStyle'));
    return this.common(({ isText, marks }) =>
      isText ? styleIn(marks.find(({ type }) => type.name === 'textStyle')?.attrs) : null,
    );
  }

  alignment(): string {
    this.changes();
    const alignmentOf = ({ attrs }: Node) =>
      'textAlign' in attrs ? String(attrs['textAlign'] ?? LEFT) : null;
    return this.common(alignmentOf) || LEFT;
  }

  toggle(format: 'bold' | 'italic' | 'underline' | 'orderedList' | 'bulletList'): void {
    const chain = this.editor.chain().focus();
    if (format === 'orderedList') chain.toggleOrderedList().run();
    else if (format === 'bulletList') chain.toggleBulletList().run();
    else chain.toggleMark(format).run();
  }

  setSize(size: string): void {
    const chain = this.editor.chain().focus();
    (size ? chain.setFontSize(size) : chain.unsetFontSize()).run();
  }

  setColour(colour: string): void {
    const chain = this.editor.chain().focus();
    (colour ? chain.setColor(colour) : chain.unsetColor()).run();
  }

  setAlignment(alignment: string): void {
    this.editor.chain().focus().setTextAlign(alignment).run();
  }

  /** Empty while nothing is selected. */
  selectedText(): string {
    const { from, to } = this.editor.state.selection;
    return this.editor.state.doc.textBetween(from, to, ' ');
  }

  link(href: string): void {
    this.editor.chain().focus().setLink({ href }).run();
  }

  unlink(): void {
    this.editor.chain().focus().unsetLink().run();
  }

  destroy(): void {
    this.editor.destroy();
  }

  /** What all of the selection has. Parts for which `valueOf` gives null do not count. */
  private common(valueOf: (part: Node) => string | null): string {
    const { doc, selection } = this.editor.state;
    const values = new Set<string>();
    for (const { $from, $to } of selection.ranges) {
      doc.nodesBetween($from.pos, $to.pos, (part) => {
        const value = valueOf(part);
        if (value !== null) values.add(value);
      });
    }
    return values.size > 1 ? MIXED : ([...values][0] ?? '');
  }
}

/** Browsers give a colour back in another form than it was chosen in, and some editors write black out. */
function asChosen(style: string): string {
  const parts = /^rgb\((\d+), (\d+), (\d+)\)$/.exec(style)?.slice(1);
  if (!parts) return style;
  const colour = parts.map((part) => Number(part).toString(16).padStart(2, '0')).join('');
  return colour === '000000' ? '' : `#${colour}`;
}
