/*
 * Loads the growth panel's code on demand and draws a placeholder, the panel or a notice,
 * depending on how that went. The caller of the hook passes its result on as `panel`, so the fetch
 * starts when the caller mounts and not when the panel is first drawn.
 */
import { useSignal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useEffect } from 'preact/hooks';
import { Alert } from '../../ui/status/Alert.tsx';
import type { GrowthPanelProps } from './growth/GrowthPanel.tsx';
import styles from './LazyGrowthPanel.module.css';

type PanelCode = ComponentType<GrowthPanelProps> | 'loading' | 'failed';

/** Fetches the panel's code, which brings the assessment forms along, while the records are read. */
export function useGrowthPanel(): PanelCode {
  const panel = useSignal<PanelCode>('loading');
  useEffect(() => {
    // Runs once per mount. A failure is logged and stays until the caller mounts anew.
    import('./growth/GrowthPanel.tsx').then(
      ({ GrowthPanel }) => {
        // A signal stores a function component as it is, whereas a useState setter would call it.
        panel.value = GrowthPanel;
      },
      (error: unknown) => {
        console.error('Could not load the growth panel', error);
        panel.value = 'failed';
      },
    );
  }, []);
  return panel.value;
}

export function LazyGrowthPanel({
  panel: Panel,
  ...props
}: GrowthPanelProps & { panel: PanelCode }) {
  // Both strings must be ruled out before the value is used as a tag.
  if (Panel === 'loading') return <div class={`no-print ${styles.placeholder}`} />;
  if (Panel !== 'failed') return <Panel {...props} />;
  return (
    <Alert tone="careful" class="no-print">
      The growth chart could not load on this device.
    </Alert>
  );
}
