/*
 * Shows the given sentences in one alert, or nothing without any. A sentence is its own key, so
 * none may occur twice.
 */
import { Alert } from '../../ui/status/Alert.tsx';

/** The sentences of `mergeNotices`. */
export function OutrunPlans({ texts }: { texts: readonly string[] }) {
  if (texts.length === 0) return null;
  return (
    <Alert tone="careful" data-testid="merge-outrun-plans">
      {texts.map(text => (
        <p key={text}>{text}</p>
      ))}
    </Alert>
  );
}
