/*
 * Shows one lesson at one level: its head, a preview of the big screen, links to mission cards and
 * the level's sections. The map decides everything here; a step to another lesson is handed up
 * through onLesson and comes back as a new map. Fundamental levels also get the red alert, the
 * sounds to listen to and an address for printing the little book. The sections are worked out
 * once for each season, level and lesson.
 */
import { Fragment } from 'preact';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { missionCardKey } from '../../rules/course/cards/mission-cards.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { nearestWeekOfLesson } from '../../rules/planning/curriculum/lesson-now.ts';
import { levelMissionCards } from '../../rules/planning/curriculum/level-page.ts';
import { levelSections, sharedSections } from '../../rules/planning/curriculum/level-sections.ts';
import { isFundamentalLevel } from '../../rules/planning/curriculum/page-levels.ts';
import { journeyNoteLine, journeyNotes } from '../../rules/planning/journey/journey-notes.ts';
import { soundJourneyFor } from '../../rules/planning/journey/sound-journey.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import type { Audition } from '../audition/audition.ts';
import { BigScreenPreview } from '../audition/BigScreenPreview.tsx';
import styles from './LessonDetail.module.css';
import { LessonHead } from './LessonHead.tsx';
import { ListeningBlock } from './ListeningBlock.tsx';
import type { LessonMap } from './lesson-map.ts';
import { RedAlertBlock } from './RedAlertBlock.tsx';
import { SectionView } from './SectionView.tsx';

interface LessonDetailProps {
  map: LessonMap;
  /**
   * Owned by the page and shared with the audio check, so this component must not create one of
   * its own.
   */
  audition: Audition;
  /** The audio check is open and shows the audition's status itself. */
  isChecking: boolean;
  onLesson: (lesson: LessonId) => void;
}

export function LessonDetail({ map, audition, isChecking, onLesson }: LessonDetailProps) {
  const { pack, season, level, lesson } = map;
  // The map is a new object on each render of the page, so depending on it would defeat the memo.
  // The three values are enough, because the season's content is looked up from the pack.
  const sections = useMemo(() => sectionsOf(map), [pack, level, lesson]);
  const isFundamental = isFundamentalLevel(level);
  // Null at other levels, which makes SectionView leave out its print link.
  const printBook = isFundamental ? href('/print/mini-books', { pack, level, lesson }) : null;

  // A lesson chosen far down the list begins above the window.
  const detail = useRef<HTMLElement>(null);
  useEffect(() => {
    // Only a top edge above the window causes a scroll: at -300 the article is brought into view,
    // at 40 the page stays where it is. The effect also runs after the first render, and the ref
    // is set by then because the article is drawn unconditionally.
    if (detail.current!.getBoundingClientRect().top < 0) detail.current!.scrollIntoView();
  }, [pack, level, lesson]);

  return (
    <article ref={detail} class={styles.detail} data-testid="map-detail" data-lesson={lesson}>
      <LessonHead map={map} onLesson={onLesson} />
      <div class={`no-print ${styles.side}`}>
        <BigScreenPreview pack={pack} lesson={lesson} level={level} />
      </div>
      <div class={styles.main}>
        {isFundamental && (
          <>
            <RedAlertBlock alert={season.red_alerts[lesson]} />
            <ListeningBlock map={map} audition={audition} hidesStatus={isChecking} />
          </>
        )}
        <MissionCardLinks map={map} />
        {sections.map(section => (
          <SectionView key={section.key} section={section} printBook={printBook} />
        ))}
      </div>
    </article>
  );
}

/**
 * Links each card to its printable page. For the current season no week goes into the link. For
 * another season the search for a week of this lesson starts at nowWeek, or at week 1 when nowWeek
 * is 0, which is what lessonMap gives when it knows no week.
 */
function MissionCardLinks({ map }: { map: LessonMap }) {
  const { config, pack, season, level, lesson } = map;
  const cards = levelMissionCards(season, lesson, level);
  // Without cards the whole paragraph goes, label and hint included.
  if (cards.length === 0) return null;
  // The page of the cards shows the pack of a week, so another pack needs one of its weeks.
  const week =
    pack === map.currentPack
      ? null
      : nearestWeekOfLesson(config, lesson, pack, seasonRegistry.written, map.nowWeek || 1);
  // One card reads "Mission card:", two or more read "Mission cards:" with a dot between the
  // links. A search that found no week gives null, which is turned into undefined for href.
  return (
    <p data-testid="map-cards">
      <b>Mission card{cards.length > 1 && 's'}: </b>
      {cards.map(({ track, number, title }, index) => (
        <Fragment key={number}>
          {index > 0 && ' · '}
          <Link
            href={href('/club/cards', {
              card: missionCardKey(track, number),
              week: week ?? undefined,
            })}
          >
            #{number} {title}
          </Link>
        </Fragment>
      ))}{' '}
      <span class="muted">(opens the printable card)</span>
    </p>
  );
}

/**
 * Builds the sections in reading order. It reads only season, level and lesson from the map;
 * anything else used here must also go into the memo's dependencies in LessonDetail, or the
 * sections go stale.
 */
function sectionsOf({ season, level, lesson }: LessonMap) {
  // The shared book belongs to no single level, so it has no sound journey, and the empty list
  // below then gives no note lines.
  const journey = level === 'SHARED' ? null : soundJourneyFor(lesson, level);
  const pages = journeyNotes(journey ?? []).map(journeyNoteLine);
  const own = levelSections(season, lesson, level, { lexicon: CHECKER_LEXICON, pages });
  // At the shared level the general sections come before those of the lesson.
  return level === 'SHARED' ? [...sharedSections(), ...own] : own;
}
