/*
 * Renders a class's lessons as an ordered strip, one item per entry in the order given, with the
 * lesson code in bold and a short state line after it. The full title appears only as the item's
 * tooltip, looked up through `titleOf`. `stateLine` chooses between dates, a fixed label and a
 * blank.
 */
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import {
  SEASON_STATE_LABELS,
  type SeasonLesson,
} from '../../../rules/club/overview/season-strip.ts';
import type { ThemePackId } from '../../../rules/model/club-constants.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import type { Track } from '../../../rules/model/tracks.ts';
import styles from './LessonsThisSeason.module.css';

interface LessonsThisSeasonProps {
  pack: ThemePackId;
  level: Track;
  lessons: readonly SeasonLesson[];
  titleOf: (lesson: LessonId) => string;
}

export function LessonsThisSeason({ pack, level, lessons, titleOf }: LessonsThisSeasonProps) {
  return (
    <ol class={styles.strip} data-testid="lessons-this-season">
      {lessons.map(entry => (
        <li
          key={entry.lesson}
          title={titleOf(entry.lesson)}
          data-testid="season-lesson"
          data-state={entry.state}
          data-lesson={entry.lesson}
        >
          <b>{lessonCode(pack, level, entry.lesson)}</b>{' '}
          <span data-testid="season-lesson-state">{stateLine(entry)}</span>
        </li>
      ))}
    </ol>
  );
}

function stateLine({ state, sessions }: SeasonLesson): string {
  // A no-break space instead of an empty string, so that the line still has content to take up its
  // height.
  if (state === 'LATER') return '\u00a0';
  if (state !== 'DONE' && state !== 'PLANNED') return SEASON_STATE_LABELS[state];
  // Two sessions on one day give that day once. The sort compares the dates as text, before they
  // are turned into labels.
  const dates = [...new Set(sessions.map(session => session.session_date))].sort();
  // Cuts the first word of the label and the space after it, so a label such as "Sat 14 Mar" would
  // become "14 Mar"; a label without a space stays whole.
  const days = dates.map(date => cycleDateLabel(date).replace(/^\S+ /, '')).join(', ');
  return state === 'DONE' ? `✓ ${days}` : days;
}
