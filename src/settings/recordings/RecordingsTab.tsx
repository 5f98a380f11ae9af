import { lazyPart } from '../../ui/lazy-part.tsx';
import { Alert } from '../../ui/status/Alert.tsx';

/** The recorder is heavy, and loads when its tab is first opened. */
export const RecordingsTab = lazyPart(
  async () => (await import('../../media/recordings/RecordingsSection.tsx')).RecordingsSection,
  { failed: () => <Alert tone="alert">Could not open this page. Reload and try again.</Alert> },
);
