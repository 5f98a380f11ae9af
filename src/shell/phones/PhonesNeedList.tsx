import type { ComponentChildren } from 'preact';
import { childrenText } from '../../base/figure-text.ts';
import { lastSentList } from '../../data/sync/phones/other-devices.ts';
import {
  type ListedClub,
  type PhonesLack,
  phonesLacking,
  type SentList,
} from '../../rules/devices/packs/sent-list.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { phonesBanner } from '../background/phones-banner.ts';
import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';
import { useRecords } from '../use-records.ts';
import { loadHasAllRecords } from './is-following.ts';

/**
 * Only where all records come together, and phones get the list without the connection helper: those know what a sent
 * list has told them.
 */
function useSentList(): SentList | null {
  const { value } = useRecords(
    async () => ((await loadHasAllRecords()) ? lastSentList() : null),
    [],
  );
  return phonesBanner.hasHelper ? null : (value ?? null);
}

const toExport = () => <Link href={href('/export')}>Data › Export</Link>;

/** What to do about phones that lack something of today's session; null while they have it all. */
export function usePhonesNeedList(club: ListedClub, isSorting = false): ComponentChildren {
  const sent = useSentList();
  const lack = sent && phonesLacking(sent, club, new Date());
  return lack && <span data-testid="phones-need-list">{wordsOf(lack, isSorting)}</span>;
}

function wordsOf({ phones, late, isPlanAlone }: PhonesLack, isSorting: boolean): ComponentChildren {
  const isAll = phones === 'ALL';
  if (isPlanAlone) {
    return (
      <>
        The plan has changed since phones got the list. Tell the other adults, or send it again:{' '}
        {toExport()}
      </>
    );
  }
  if (late > 0) {
    return (
      <>
        {childrenText(late)} came after phones got the list. Check{' '}
        {late === 1 ? 'the child' : 'them'} in on {isAll ? 'each phone' : 'any other phone'}, too,
        or send the list again: {toExport()}
      </>
    );
  }
  return (
    <>
      {isAll ? 'Phones' : 'Other phones'} don’t know yet who is here and in which class.{' '}
      {isSorting ? 'When the classes are right, send' : 'Send'} them the children’s list:{' '}
      {toExport()}
    </>
  );
}

interface PhonesNeedListProps {
  club: ListedClub;
  /** Whether the classes below may still change. */
  isSorting?: boolean;
}

export function PhonesNeedList({ club, isSorting }: PhonesNeedListProps) {
  const words = usePhonesNeedList(club, isSorting);
  return words && <Alert tone="careful">{words}</Alert>;
}
