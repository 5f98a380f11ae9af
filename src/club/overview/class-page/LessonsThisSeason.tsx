import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import {
  SEASON_STATE_LABELS,
  type SeasonLesson,
} from '../../../rules/club/overview/season-strip.ts';
import type { ThemePackId } from '../../../rules/model/club-constants.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import { loadIsFollowing } from '../../../shell/phones/is-following.ts';
import { useRecords } from '../../../shell/use-records.ts';
import styles from './LessonsThisSeason.module.css';

interface LessonsThisSeasonProps {
  pack: ThemePackId;
  lessons: readonly SeasonLesson[];
  titleOf: (lesson: LessonId) => string;
}

export function LessonsThisSeason({ pack, lessons, titleOf }: LessonsThisSeasonProps) {
  // A children's list brings only the latest sessions: the class may have had the lesson before.
  const isFollowing = useRecords(loadIsFollowing, []).value;
  return (
    <ol class={styles.strip} data-testid="lessons-this-season">
      {lessons.map(entry => {
        const isUnknown = isFollowing && entry.state === 'SKIPPED';
        return (
          <li
            key={entry.lesson}
            title={titleOf(entry.lesson)}
            data-testid="season-lesson"
            data-state={isUnknown ? undefined : entry.state}
            data-lesson={entry.lesson}
          >
            <b>{lessonCode(pack, entry.level, entry.lesson)}</b>{' '}
            <span data-testid="season-lesson-state">
              {isUnknown ? 'Not known here' : stateLine(entry)}
            </span>
          </li>
        );
      })}
    </ol>
  );
}

function stateLine({ state, sessions }: SeasonLesson): string {
  if (state === 'LATER') return '\u00a0';
  if (state !== 'DONE' && state !== 'PLANNED') return SEASON_STATE_LABELS[state];
  const dates = [...new Set(sessions.map(session => session.session_date))].sort();
  const days = dates.map(date => cycleDateLabel(date).replace(/^\S+ /, '')).join(', ');
  return state === 'DONE' ? `✓ ${days}` : days;
}
