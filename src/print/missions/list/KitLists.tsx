/*
 * Shows the printed material that goes with the mission cards: bookmarks, writing sheets, quick
 * cards and the extra cards. Bookmarks and extra cards are constants shown for any season, while
 * the sheets come from the `season` passed in. The links go through `missionHref`, so they keep
 * the week that the reader asked for.
 */
import { EXTRA_CARDS } from '../../../content/seasons/extra-cards.ts';
import { READING_BOOKMARKS } from '../../../content/seasons/season-a/bookmarks.ts';
import { EXTRA_CARD_LABEL } from '../../../rules/course/cards/card-texts.ts';
import type { MissionSheet, SheetTry } from '../../../rules/course/cards/mission-sheets.ts';
import type { SeasonPack } from '../../../rules/course/lesson/season-pack.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import { TRACK_NAMES } from '../../../rules/model/tracks.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { missionHref } from '../mission-week.ts';
import styles from './KitLists.module.css';

/**
 * The record is keyed by the sheet ids themselves, so a new kind of sheet does not compile until
 * it has a name here.
 */
const SHEET_NAMES: Record<MissionSheet['id'], string> = {
  FLUENCY_RECORD: 'One-minute reading record',
  STORYBOARD: 'Story plan (storyboard)',
};

/**
 * Keys are the ids of bookmarks and sheets side by side in one list, so an id must not occur in
 * both.
 */
export function BookmarksAndSheets({ season }: { season: SeasonPack }) {
  // A try gives the track and the lesson; the pack comes from the season on show, so the code
  // printed here belongs to that season.
  const tryText = ({ track, lesson }: SheetTry) =>
    `${TRACK_NAMES[track]} ${lessonCode(season.pack, track, lesson)}`;
  return (
    <Card title="Bookmarks and sheets">
      <ul class={styles.list}>
        {READING_BOOKMARKS.map(({ id, title, items, used_in }) => (
          <li key={id}>
            <b>{title}</b> (bookmark, 4 to a page): {items.map(({ head }) => head).join(', ')}.{' '}
            <span class="muted">{used_in}</span>
          </li>
        ))}
        {season.mission_sheets.map(({ id, tries }) => (
          <li key={id}>
            <b>{SHEET_NAMES[id]}</b> (one each): {tries.map(tryText).join(', ')}.
          </li>
        ))}
        <li>
          <b>Quick cards</b> (all 42 sounds, 6 to a page).{' '}
          <Link class="tap-link" href={missionHref('/print/club-cards', { part: 'sounds' })}>
            Print
          </Link>
        </li>
      </ul>
    </Card>
  );
}

/**
 * Both links of a card carry its id as `extra`. `MissionCards` looks that id up in the same
 * `EXTRA_CARDS` and opens the card above its table.
 */
export function ExtraCardList() {
  return (
    <Card title="Extra cards">
      <p>
        Not part of any lesson: print them when you need them. Same layout as the mission cards,
        answers on the back.
      </p>
      <ul class={styles.list} data-testid="extra-cards">
        {EXTRA_CARDS.map(({ id, title, teacher_line }) => (
          <li key={id} data-testid="extra-card" data-extra={id}>
            <b>
              {EXTRA_CARD_LABEL}: {title}
            </b>
            . <span class="muted">{teacher_line}</span>
            <p>
              <Link class="tap-link" href={missionHref('/club/cards', { extra: id })}>
                Show the card
              </Link>
              {' · '}
              <Link
                class={`tap-link ${styles.print}`}
                href={missionHref('/print/club-cards', { extra: id })}
              >
                Print
              </Link>
            </p>
          </li>
        ))}
      </ul>
    </Card>
  );
}
