import type { ComponentChildren } from 'preact';
import { lastSentList } from '../../data/sync/phones/other-devices.ts';
import { type ListedClub, lacksNews, type SentList } from '../../rules/devices/packs/sent-list.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { phonesBanner } from '../background/phones-banner.ts';
import { isTouchDevice } from '../device.ts';
import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';
import { useRecords } from '../use-records.ts';

/** Only on a laptop whose club uses phones without the connection helper: those know what a sent list has told them. */
function useSentList(): SentList | null {
  const { value } = useRecords(async () => (isTouchDevice() ? null : lastSentList()), []);
  return phonesBanner.hasHelper ? null : (value ?? null);
}

const toExport = () => <Link href={href('/export')}>Data › Export</Link>;

/** What to do about phones that lack something of today's session; null while they have it all. */
export function usePhonesNeedList(club: ListedClub): ComponentChildren {
  const sent = useSentList();
  if (!sent || !lacksNews(sent, club, new Date())) return null;
  return (
    <span data-testid="phones-need-list">
      Phones don’t know yet who is here and in which class. Send them the children’s list:{' '}
      {toExport()}
    </span>
  );
}

export function PhonesNeedList({ club }: { club: ListedClub }) {
  const words = usePhonesNeedList(club);
  return words && <Alert tone="careful">{words}</Alert>;
}

/** For the day before: words that lead to the list which phones need after every check-in. */
export function ListAfterCheckIn({ children }: { children: ComponentChildren }) {
  if (!useSentList()) return null;
  return (
    <span data-testid="phones-need-list">
      {children} {toExport()}
    </span>
  );
}
