import { useSignal } from '@preact/signals';
import type { ComponentChild } from 'preact';
import { useEffect } from 'preact/hooks';
import { Alert } from '../../ui/Alert.tsx';

/** The recorder is heavy, and loads when its tab is first opened. */
export function RecordingsTab() {
  const content = useSignal<ComponentChild>(null);
  useEffect(() => {
    import('../../media/recordings/RecordingsSection.tsx').then(
      ({ RecordingsSection }) => {
        content.value = <RecordingsSection />;
      },
      (error: unknown) => {
        console.error('Could not load the recordings', error);
        content.value = <Alert tone="alert">Could not open this page. Reload and try again.</Alert>;
      },
    );
  }, []);
  return <>{content.value}</>;
}
