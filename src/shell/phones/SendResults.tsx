import { computed } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { resultsToSend } from '../../data/sync/phones/unsent-results.ts';
import { sendText } from '../../rules/dashboard/todo.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { LinkButton } from '../routing/LinkButton.tsx';
import { href } from '../routing/router.ts';
import { useRecords } from '../use-records.ts';
import { wayToSendResults } from './other-device.ts';

/** How many results only this device has; none on the one that the others send theirs to. */
export function useUnsentResults(isFollowing: boolean): number {
  const results = useRecords(async () => (isFollowing ? resultsToSend() : []), [isFollowing]);
  // The count alone: when an empty list arrives, a page with hundreds of cards is not drawn once more.
  return useMemo(() => computed(() => results.value?.length ?? 0), [results]).value;
}

/** Nothing on the laptop can tell that a phone has more for it: the phone asks. */
export function SendResults({ count }: { count: number }) {
  if (count === 0) return null;
  const way = wayToSendResults();
  return (
    <Alert
      tone="careful"
      data-testid="send-results"
      actions={
        <LinkButton variant="primary" href={href(way.path, way.query)}>
          {sendText(count, way)}
        </LinkButton>
      }
    >
      The newest results are only on this device.
    </Alert>
  );
}
