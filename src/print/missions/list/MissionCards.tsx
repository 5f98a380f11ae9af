/*
 * Lists the mission cards of one season, with one card opened above the table when the address
 * names it. `missionSeason` picks the season from the address, the date and the cohort. The filter
 * is held in a signal on this page and feeds both the table and the print link, so what is printed
 * starts from what is listed. Opening a card is plain navigation: a row's link changes the query,
 * and the page reads the card back from there.
 */
import { useSignal } from '@preact/signals';
import { EXTRA_CARDS } from '../../../content/seasons/extra-cards.ts';
import {
  cardLabel,
  cardLessonCode,
  findCardByKey,
  findExtraCard,
  isExtraCard,
  type MissionCard,
  missionCardKey,
} from '../../../rules/course/cards/mission-cards.ts';
import { TRACK_NAMES } from '../../../rules/model/tracks.ts';
import { filterMissionCards, type MissionFilter } from '../../../rules/print/mission-filter.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { router } from '../../../shell/routing/router.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../../ui/layout/DataTable.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { useReturnToLink } from '../../frame/use-arrival.ts';
import { MissionFilters } from '../MissionFilters.tsx';
import { missionHref, missionSeason } from '../mission-week.ts';
import { useBandRows } from '../use-band-rows.ts';
import { CardDetail } from './CardDetail.tsx';
import { BookmarksAndSheets, ExtraCardList } from './KitLists.tsx';
import styles from './MissionCards.module.css';

/**
 * The same key serves as the row key, the `card` value in links and the `data-card` mark, so these
 * cannot drift apart.
 */
const keyOf = ({ track, number }: MissionCard) => missionCardKey(track, number);

const COLUMNS: readonly Column<MissionCard>[] = [
  { label: 'Lesson', cell: card => <span class={styles.code}>{cardLessonCode(card)}</span> },
  { label: 'Level', cell: card => TRACK_NAMES[card.track] },
  {
    label: 'Card',
    // The link leads to this same page with `card` set. `missionSeason` then takes the pack from
    // that card, before it considers the week.
    cell: card => (
      <Link
        class={`tap-link ${styles.open}`}
        href={missionHref('/club/cards', { card: keyOf(card) })}
        data-testid="mission-open"
      >
        {cardLabel(card)}
      </Link>
    ),
  },
  { label: 'Task', cell: card => card.task_line },
  { label: 'Minutes', numeric: true, cell: card => card.minutes },
];

export function MissionCards() {
  const { query } = router;
  const season = missionSeason();
  const bands = useBandRows();
  const filter = useSignal<MissionFilter>({ lesson: '', track: '' });
  // A mission card wins if the address has both `card` and `extra`. A missing value is looked up
  // as an empty string, and when neither search finds a card no detail is shown.
  const opened =
    findCardByKey(season.mission_cards, query.get('card') ?? '') ??
    findExtraCard(EXTRA_CARDS, query.get('extra') ?? '');
  // Built from the card that was found, not copied from the query, so an unknown key in the
  // address leads to no link. An extra card is named by its id, a mission card by track and
  // number.
  const asked = opened && (isExtraCard(opened) ? { extra: opened.id } : { card: keyOf(opened) });
  const page = useReturnToLink(asked ? missionHref('/club/cards', asked) : null);

  // The open row is marked by comparing objects, not keys, so `findCardByKey` has to hand back the
  // very element of `season.mission_cards`. For the other rows `false || undefined` leaves
  // `aria-current` off altogether. An extra card is not in this table, so opening one marks no
  // row.
  return (
    <div ref={page} class="page">
      <PageHeader
        title="Mission cards"
        lede={`Self-check cards for ${TRACK_NAMES.INT} and ${TRACK_NAMES.ADV} in P3 and P4, for the half when A3 is with the other level. Two children work together: the task is on the front, the answers on the back. Done and checked, they put a green cap on the card; stuck, a red cap. Draft content, still to be checked.`}
      />
      {opened && <CardDetail card={opened} bands={bands} />}
      <div class={styles.controls}>
        <MissionFilters
          pack={season.pack}
          value={filter.value}
          onValue={next => (filter.value = next)}
        />
        <LinkButton icon="print" href={missionHref('/print/club-cards', filter.value)}>
          Print cards, bookmarks and sheets
        </LinkButton>
      </div>
      <Card>
        <DataTable
          label="Mission cards by lesson"
          class={styles.table}
          columns={COLUMNS}
          rows={filterMissionCards(season.mission_cards, filter.value)}
          rowKey={keyOf}
          rowProps={card => ({
            'data-testid': 'mission-row',
            'data-card': keyOf(card),
            'aria-current': card === opened || undefined,
          })}
          empty={<p class="muted">This lesson has no card for this level.</p>}
          data-testid="mission-table"
        />
      </Card>
      <BookmarksAndSheets season={season} />
      <ExtraCardList />
      <p class="muted small">
        Tricky words on the cards follow the official order in the syllabus (Teach › Lessons), which
        differs from the course document in lessons 7 and 11. Intermediate stories are written to be
        decodable for that lesson; the checker will confirm them.
      </p>
    </div>
  );
}
