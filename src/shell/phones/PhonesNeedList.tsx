import type { ComponentChildren } from 'preact';
import { listSentAt } from '../../data/sync/phones/other-devices.ts';
import { phonesBanner } from '../background/phones-banner.ts';
import { isTouchDevice } from '../device.ts';
import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';
import { useRecords } from '../use-records.ts';

interface PhonesNeedListProps {
  /** When the check-in last changed; a list that was sent later has it. */
  since?: string;
  children: ComponentChildren;
}

/**
 * Words for a laptop whose club uses phones without the connection helper: those learn of the check-in only by a
 * list that is sent after it.
 */
export function PhonesNeedList({ since, children }: PhonesNeedListProps) {
  const { value: sentAt = null } = useRecords(listSentAt, []);
  if (isTouchDevice() || phonesBanner.hasHelper || sentAt === null) return null;
  if (since && sentAt > since) return null;
  return (
    <span data-testid="phones-need-list">
      {children} <Link href={href('/export')}>Data › Export</Link>
    </span>
  );
}
