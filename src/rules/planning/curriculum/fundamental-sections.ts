/*
 * Turns the split-station screens of a lesson script into page sections for a Fundamental group:
 * its widgets and dictations at the big screen, its time in the offline corner, and its little
 * book. A group's own work is read from the screen whose left panel carries its track, its offline
 * work from a screen whose left panel carries another one. Missing screens give empty lists
 * instead of errors, and levelSections later drops a section that stays empty.
 */
import type { SoundTrack } from '../../course/board/sound-cards.ts';
import { bringsNewSounds } from '../../course/calendar/course-outline.ts';
import { pickDictationWords } from '../../course/cards/dictation-words.ts';
import type {
  GroupWidget,
  LessonScript,
  LittleBook,
  SplitStationScreen,
} from '../../course/lesson/lesson-script.ts';
import { reviewDictationWords } from '../../course/lesson/review-words.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import type { CheckerLexicon } from '../../course/words/decodability.ts';
import { WIDGET_TITLES } from '../track-cards.ts';
import { type LevelSection, linesSection, wordsSection } from './level-section.ts';

const GROUP = 'Big screen group';

export function splitScreensOf({ screens }: LessonScript): SplitStationScreen[] {
  return screens.filter(screen => screen.layout_mode === 'SPLIT_STATION');
}

/** What a Fundamental group works with while it is at the big screen. */
export function widgetsOf(script: LessonScript, track: SoundTrack): readonly GroupWidget[] {
  const panels = splitScreensOf(script).map(screen => screen.big_screen_ui.left);
  return panels.find(panel => panel.track === track)?.widgets ?? [];
}

/** A lesson with new sounds for Fundamental 1 has the sound journey in place of word tools and dictation. */
export function bigScreenGroupSections(
  { lessons }: SeasonPack,
  script: LessonScript,
  track: SoundTrack,
  lexicon: CheckerLexicon,
): LevelSection[] {
  const { lesson_id } = script;
  const widgets = widgetsOf(script, track);
  const sections = widgets.map(widgetSection);
  if (bringsNewSounds(track, lesson_id)) {
    // The indexes still match because sections was mapped one to one from widgets. What remains
    // keeps the key of its first position, so sentences in third place stay left-2 even when
    // nothing else is left.
    return sections.filter((_, index) => widgets[index]?.type === 'SENTENCES');
  }
  const dictation = pickDictationWords(lessons, track, lesson_id, lexicon);
  const review = reviewDictationWords(lessons, track, lesson_id, lexicon);
  return [
    ...sections,
    wordsSection('dictation', `${GROUP} · One-minute dictation`, textsOf(dictation)),
    wordsSection('review', `${GROUP} · Stage review dictation`, textsOf(review)),
  ];
}

/** A group is in the offline corner while the other one is at the big screen. */
export function offlineCornerSection(script: LessonScript, track: SoundTrack): LevelSection {
  const other = splitScreensOf(script).find(screen => screen.big_screen_ui.left.track !== track);
  // The cue for A2 is preferred, and the action stands in when there is none; with no other screen
  // the section has no lines.
  const lines = other ? [other.teacher_cues?.A2 ?? other.teacher_actions.A2] : [];
  return linesSection('offline', 'Offline corner with A2', lines);
}

export function littleBookSection({ title: name, pages, pictures }: LittleBook): LevelSection {
  const title = `Little book · “${name}”`;
  if (!pictures) return linesSection('minibook', title, pages, true);
  // Pages are matched to pictures by position: two pages with the one picture p1 give p1 and then
  // null. Dropping a blank page here would shift the later pictures.
  const withPictures = pages.map((text, index) => ({ text, picture: pictures[index] ?? null }));
  return { kind: 'BOOK', key: 'minibook', title, pages: withPictures };
}

function widgetSection(widget: GroupWidget, index: number): LevelSection {
  // The position goes into the key, not the type, so two widgets of one type still get different
  // keys.
  const key = `left-${index}`;
  const title = `${GROUP} · ${widget.type === 'ARM_TAP' ? 'Arm tap' : WIDGET_TITLES[widget.type]}`;
  switch (widget.type) {
    case 'SENTENCES':
      return linesSection(key, title, widget.lines, true);
    case 'TRICKY_WORDS':
      return wordsSection(key, title, widget.words);
    case 'MINIMAL_PAIRS':
      return wordsSection(
        key,
        title,
        widget.pairs.map(({ left, right }) => `${left} / ${right}`),
      );
    default:
      return wordsSection(key, title, textsOf(widget.words), widget.type === 'WORD_CHAIN');
  }
}

function textsOf(words: readonly { readonly word: string }[]): string[] {
  return words.map(({ word }) => word);
}
