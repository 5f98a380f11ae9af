/*
 * Draws the head of a lesson: its code, theme and title, the steps to the lessons on either side,
 * and notes that depend on the lesson or season. It keeps no state, and a step only reports the
 * neighbour through onLesson. The line under the title compares the lesson across the written
 * seasons, except at the shared level, where it explains how the book is used.
 */
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { seasonShortName } from '../../rules/course/calendar/club-cycles.ts';
import { isShowDay } from '../../rules/course/lesson/lesson-stages.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { neighbourLessons } from '../../rules/planning/curriculum/lesson-order.ts';
import { lessonInSeason, levelPageTitle } from '../../rules/planning/curriculum/level-page.ts';
import { packThemesLine } from '../../rules/planning/curriculum/pack-choices.ts';
import { PAGE_LEVEL_NAMES, pageCode } from '../../rules/planning/curriculum/page-levels.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { Chip } from '../../ui/Chip.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './LessonHead.module.css';
import type { LessonMap } from './lesson-map.ts';

export function LessonHead({
  map,
  onLesson,
}: {
  map: LessonMap;
  /**
   * Called with a lesson only, so a step keeps the season and level on show.
   */
  onLesson: (lesson: LessonId) => void;
}) {
  const { pack, season, level, lesson } = map;
  // Either side can be missing at an end of the order. The button then stays in place, disabled
  // and with a plain word instead of a code, so the other button does not move.
  const { prev, next } = neighbourLessons(lesson);
  const isShared = level === 'SHARED';
  // The "Now" pill compares with the lesson now of this level alone. In a season other than the
  // current one lessonsNow can hold null, and then no lesson gets the pill. The note about this
  // week's season appears as soon as the season on show differs from the current one, whichever
  // lesson is open.
  return (
    <header class={styles.head}>
      <div class={styles.words}>
        <p class={styles.line}>
          <Chip data-track={level}>{PAGE_LEVEL_NAMES[level]}</Chip>
          <span>
            {pageCode(pack, level, lesson)}
            {!isShared && (
              <>
                {' · '}
                <span lang="ig">{lessonInSeason(season, lesson).theme.ig}</span>
              </>
            )}
          </span>
          {lesson === map.lessonsNow[level] && <StatusPill tone="good">Now</StatusPill>}
        </p>
        <h2 class={styles.title}>{levelPageTitle(season, lesson, level)}</h2>
        <p class="muted small">
          {isShared
            ? 'Every class reads this book together. Pick it on the Picture book row when you plan a session.'
            : `Same lesson in: ${themesOf(lesson)}`}
        </p>
      </div>
      <div class={styles.steps}>
        <Button
          {...EVERY_PRESS_COUNTS}
          size="small"
          disabled={!prev}
          onClick={() => prev && onLesson(prev)}
        >
          ‹ {prev ? pageCode(pack, level, prev) : 'Previous'}
        </Button>
        <Button
          {...EVERY_PRESS_COUNTS}
          size="small"
          disabled={!next}
          onClick={() => next && onLesson(next)}
        >
          {next ? pageCode(pack, level, next) : 'Next'} ›
        </Button>
      </div>
      {isShowDay(lesson) && (
        <Alert class={styles.note}>
          <p>
            Show day: <Link href={href('/print/certificates')}>Print certificates</Link> (one for
            each child).
          </p>
        </Alert>
      )}
      {pack !== map.currentPack && (
        <Alert class={styles.note}>This week uses {seasonShortName(map.currentPack)}.</Alert>
      )}
    </header>
  );
}

/**
 * Looks up the same lesson in each written season and hands the English themes to packThemesLine
 * as pairs of pack and theme. The season on show is among them.
 */
function themesOf(lesson: LessonId): string {
  // Only written seasons are asked, so a season that has no content yet adds no theme to the line.
  const { written, seasonOf } = seasonRegistry;
  return packThemesLine(
    written.map(pack => ({ pack, theme: lessonInSeason(seasonOf(pack), lesson).theme.en })),
  );
}
