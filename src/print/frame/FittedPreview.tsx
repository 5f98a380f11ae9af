import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { PrintPreview } from '../../ui/print/PrintPreview.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './FittedPreview.module.css';
import { fitSheets } from './fit-sheets.ts';

/** Holds `KitSheet`s, fits each to its paper, and names those that would be cut off all the same. */
export function FittedPreview({ children }: { children: ComponentChildren }) {
  const preview = useRef<HTMLDivElement>(null);
  const cutOff = useSignal('');

  useLayoutEffect(() => {
    const refit = () => {
      const areas = preview.current?.querySelectorAll<HTMLElement>('[data-fit]') ?? [];
      const tooFull = fitSheets([...areas]);
      cutOff.value = tooFull.map(area => area.dataset.fit).join(', ');
    };
    refit();
    // The reading font is wider than the one that stands in for it.
    document.fonts.addEventListener('loadingdone', refit);
    return () => document.fonts.removeEventListener('loadingdone', refit);
  }, [children]);

  return (
    <div ref={preview}>
      {cutOff.value && (
        <Alert tone="alert" class={`no-print ${styles.warning}`} data-testid="print-cut-off">
          Too long for one page, even in small type: {cutOff.value}. The end will be cut off on
          paper.
        </Alert>
      )}
      <PrintPreview>{children}</PrintPreview>
    </div>
  );
}
