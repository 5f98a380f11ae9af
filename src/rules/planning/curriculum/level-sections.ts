/*
 * Builds the list of sections that one level sees for one lesson. levelSections looks up the
 * script and hands it to the builder for the shared page, a Fundamental level or an upper level.
 * Those builders put the sections in page order and may leave some empty, because the filter at
 * the end removes them. Keys must differ within a page, so widgets and mission cards carry an
 * index or a card key. sharedSections stands apart and needs no lesson.
 */
import type { SoundTrack } from '../../course/board/sound-cards.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import {
  type CardTrack,
  type MissionCard,
  missionCardKey,
} from '../../course/cards/mission-cards.ts';
import { TAKE_HOME_REMINDER } from '../../course/lesson/lesson-builders.ts';
import {
  type GameTier,
  type LessonScript,
  type StoryLayerId,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import { QA_LAYERS } from '../../course/story/story-questions.ts';
import type { CheckerLexicon } from '../../course/words/decodability.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { TRACK_NAMES, type Track } from '../../model/tracks.ts';
import {
  bigScreenGroupSections,
  littleBookSection,
  offlineCornerSection,
  splitScreensOf,
  widgetsOf,
} from './fundamental-sections.ts';
import { lessonInSeason, levelMissionCards } from './level-page.ts';
import { type LevelSection, linesSection, wordsSection } from './level-section.ts';
import { isFundamentalLevel, type PageLevel } from './page-levels.ts';
import { gameOfLesson, gameWordTexts } from './season-games.ts';

export interface SectionOptions {
  /**
   * Used only to pick the dictation words of Fundamental levels.
   */
  readonly lexicon: CheckerLexicon;
  /** How to teach each page of the big screen. */
  readonly pages: readonly string[];
}

/** Who is asked each kind of story question, in the order of asking. */
export const ASKED_TRACKS: Readonly<Record<StoryLayerId, Track>> = {
  LITERAL: QA_LAYERS.LITERAL.band,
  SEQUENCE: 'B2',
  INFERENCE: QA_LAYERS.INFERENCE.band,
  MORAL: QA_LAYERS.MORAL.band,
};

/** What one level does in a lesson; a section with nothing in it is left out. */
export function levelSections(
  season: SeasonPack,
  lesson: LessonId,
  level: PageLevel,
  options: SectionOptions,
): LevelSection[] {
  const script = lessonInSeason(season, lesson);
  const sections =
    level === 'SHARED'
      ? storySections(script)
      : isFundamentalLevel(level)
        ? fundamentalSections(season, script, level, options)
        : upperSections(season, script, level);
  // STORY and BOOK sections hold pages, the other kinds hold items. linesSection has already
  // removed blank lines, so a focus that is an empty string leaves no items and its section goes
  // here.
  return sections.filter(
    section => ('pages' in section ? section.pages : section.items).length > 0,
  );
}

/** What belongs to every session, whatever its lesson. */
export function sharedSections(): LevelSection[] {
  return [
    linesSection('warmup', 'Warm-up · every session', [
      'The flashcards show sounds the children have already had: as a rule 3 older ones, 2 from the lesson before and 1 from the newest lesson.',
      'The lowest class at the session sets the cards; the new sounds of the other Fundamental 1 and 2 classes are added at the end.',
      'Pick “This lesson’s cards” on the Warm-up row to show only the newest sounds.',
    ]),
    linesSection('take-home', 'Take-home reminder', [TAKE_HOME_REMINDER]),
  ];
}

function storySections(script: LessonScript): LevelSection[] {
  // Without a story on P2 the title is undefined, but then pages is empty too and levelSections
  // drops the section before the title is seen.
  const { title, pages = [] } = screenOf(script, 'P2')?.big_screen_ui.story ?? {};
  const { moral, tiers } = script.tiered_qa;
  // The key order of ASKED_TRACKS sets the order of the questions: LITERAL, SEQUENCE, INFERENCE,
  // MORAL. A layer that the script lacks is skipped.
  const items = (Object.keys(ASKED_TRACKS) as StoryLayerId[]).flatMap(layer => {
    const tier = tiers[layer];
    if (!tier) return [];
    // Only the literal question carries an answer; the other layers get null.
    const answer = layer === 'LITERAL' ? (tier.answer ?? null) : null;
    return { layer, team: TRACK_NAMES[ASKED_TRACKS[layer]], question: tier.question, answer };
  });
  return [
    { kind: 'STORY', key: 'story', title: `Picture book · “${title}”`, pages },
    { kind: 'QA', key: 'qa', title: `Story questions · ${moral}`, items },
  ];
}

function fundamentalSections(
  season: SeasonPack,
  script: LessonScript,
  track: SoundTrack,
  { lexicon, pages }: SectionOptions,
): LevelSection[] {
  // A tricky-words widget on the group's panel stands in for the separate list from the course
  // outline.
  const hasTrickyTool = widgetsOf(script, track).some(({ type }) => type === 'TRICKY_WORDS');
  return [
    focusSection(script, track),
    linesSection('pages', 'Big screen pages · how to teach each', pages),
    ...bigScreenGroupSections(season, script, track, lexicon),
    ...(hasTrickyTool ? [] : [trickySection(script, track)]),
    offlineCornerSection(script, track),
    littleBookSection(script.minibooks[track]),
    ...gameSection(script, track),
  ];
}

function upperSections(season: SeasonPack, script: LessonScript, track: CardTrack): LevelSection[] {
  return [
    focusSection(script, track),
    ...levelMissionCards(season, script.lesson_id, track).map(cardSection),
    ...groupsSection(script, track),
    trickySection(script, track),
    ...gameSection(script, 'INT_ADV'),
  ];
}

function focusSection(script: LessonScript, track: Track): LevelSection {
  return linesSection('focus', 'Focus', [script.tracks[track].focus]);
}

function trickySection({ lesson_id }: LessonScript, track: Track): LevelSection {
  // The words come from the course outline, not from the script; a lesson without tricky words
  // gives an empty section.
  const words = lessonOutline(track, lesson_id).tricky ?? [];
  return wordsSection('tricky', 'Tricky words this lesson', words);
}

function cardSection(card: MissionCard): LevelSection {
  const card_key = missionCardKey(card.track, card.number);
  // The empty list keeps a bare “Bring:” off a card without materials.
  const bring = card.materials.length > 0 ? [`Bring: ${card.materials.join(', ')}`] : [];
  // The card key is part of the section key because a level can have several cards in one lesson;
  // card 3 of INT becomes card-INT-3.
  return {
    kind: 'CARD',
    key: `card-${card_key}`,
    title: `Mission card #${card.number} · ${card.title} · ${card.minutes} min`,
    items: [card.task_line, ...card.rule_note, ...bring, `Then: ${card.next}`],
    card_key,
  };
}

function groupsSection(script: LessonScript, track: CardTrack): LevelSection[] {
  // Only the first split screen is read, and its first_half tells whether the track starts with A3
  // or on its own.
  const [screen] = splitScreensOf(script);
  if (!screen) return [];
  const { first_half, instruction } = screen.big_screen_ui.right[track];
  const order =
    first_half === 'TEACHER_LED'
      ? 'with A3 first, then on their own'
      : 'on their own first, then with A3';
  const cue = screen.teacher_cues?.A3 ?? screen.teacher_actions.A3;
  return [linesSection('groups', `Groups · ${order}`, [instruction, cue])];
}

/**
 * Upper levels share the INT_ADV tier, while a Fundamental level passes its own track.
 */
function gameSection(script: LessonScript, tier: GameTier): LevelSection[] {
  const game = gameOfLesson(script);
  // A lesson without a game has no name for the title, so the caller gets an empty list to spread.
  return game ? [wordsSection('game', `Game words · ${game.name}`, gameWordTexts(game, tier))] : [];
}
