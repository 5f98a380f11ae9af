import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { paperOfSheets } from './paper-of-sheets.ts';

/** Holds the `print-page` sheets. They keep their paper size, so it scrolls sideways, also by keyboard. */
export function PrintPreview({ children }: { children: ComponentChildren }) {
  useEffect(paperOfSheets, []);
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be within reach of the keys.
    <section class="print-preview" aria-label="Print preview" tabIndex={0}>
      {children}
    </section>
  );
}
