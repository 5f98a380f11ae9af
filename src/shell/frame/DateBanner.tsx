import { signal } from '@preact/signals';
import { useState } from 'preact/hooks';
import { hasLostTime, nowIso } from '../../base/dates.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere } from '../date-here.ts';
import { sessionAnchors } from '../session-anchors.ts';
import { useOnReturn } from '../windows/window-return.ts';

const DAY_MS = 86_400_000;

/** Until the next start. */
const isDateRight = signal(false);

/** An old laptop with an empty battery wakes up years ago, and its results would count as older than last term's. */
export function DateBanner() {
  // The date is set in another window.
  const [, drawAgain] = useState('');
  useOnReturn(() => drawAgain(nowIso()));
  // Never an earlier time: a laptop that only sleeps keeps its page for weeks, and has new records of its own.
  const now = nowIso();
  if (hasLostTime(now)) {
    return <Alert tone="alert">{dateHere()} Set the date right first.</Alert>;
  }
  const isBehind = Date.parse(now) + DAY_MS < Date.parse(sessionAnchors.newestChange);
  if (!isBehind || isDateRight.value) return null;
  return (
    <Alert
      tone="alert"
      actions={
        <Button
          size="small"
          onClick={() => {
            isDateRight.value = true;
          }}
        >
          OK
        </Button>
      }
    >
      {dateHere()} The club has newer records. Is the date wrong? Set it right first.
    </Alert>
  );
}
