import { hasMetOtherDevices } from '../../data/sync/phones/other-devices.ts';
import {
  STILL_ON_PHONE_FOR_LEAD_TEXT,
  STILL_ON_PHONE_TEXT,
} from '../../rules/devices/packs/pack-words.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { deviceHere } from '../../shell/date-here.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { loadHasAllRecords } from '../../shell/phones/is-following.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';

/**
 * The laptop, or a phone in its place, can't know what another phone has not sent yet, only whether the club works with
 * phones. Those say so themselves where they have something.
 */
export function useMaybeOnPhones(): boolean {
  const hasPhones = useRecords(
    async () => (await loadHasAllRecords()) && (await hasMetOtherDevices()),
    [],
  );
  return (!isTouchDevice() && phonesBanner.hasHelper) || hasPhones.value === true;
}

export function StillOnPhones({ inline }: { inline?: boolean }) {
  if (!useMaybeOnPhones()) return null;
  const mayMerge = session.can('bundle.merge_results');
  const text = mayMerge ? STILL_ON_PHONE_TEXT : STILL_ON_PHONE_FOR_LEAD_TEXT;
  if (inline) return <>{text} </>;
  return (
    <p class="muted" data-testid="still-on-phones">
      {text}
      {mayMerge && (
        <>
          {' '}
          This {deviceHere()} takes those in under{' '}
          <Link href={href('/import', { next: 'review' })}>Data › Import</Link>.
        </>
      )}
    </p>
  );
}
