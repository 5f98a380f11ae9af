/*
 * Turns a lesson screen into the text lines of what one adult gets ready. `bringList` chooses by
 * layout and adult; for A1 at split stations each widget becomes a line through `toolLine`, and a
 * bottle-cap line may follow. The other exported functions stand beside it: one reads things out
 * of the adult's task, one sums up what the card pairs need, and `withoutRepeats` thins out a list
 * of such lines. They share the bottle-cap texts, which `withoutRepeats` recognises by their exact
 * wording. Classes without children are left out along the way.
 */
import { shortLevelName } from '../../model/levels.ts';
import { TRACK_NAMES, type Track } from '../../model/tracks.ts';
import type { SoundTrack } from '../board/sound-cards.ts';
import { orderByFamily } from '../board/tricky-hints.ts';
import { lessonSoundLabels } from '../buddies/returnee-helpers.ts';
import { bringsNewSounds } from '../calendar/course-outline.ts';
import { isFirstUse, keptPapersOf } from '../cards/kept-papers.ts';
import { CARD_TRACKS, findMissionCard } from '../cards/mission-cards.ts';
import { tierWords } from '../games/tier-words.ts';
import type {
  GameContent,
  GroupWidget,
  LessonScreen,
  ScriptAdult,
  SplitStationContent,
  WholeClassContent,
} from '../lesson/lesson-script.ts';
import {
  type MaterialFacts,
  NO_MATERIAL,
  type ScreenMaterial,
  warmUpSignal,
} from './screen-material.ts';
import { cardsAtTables } from './script-adults.ts';

/**
 * `withoutRepeats` compares whole lines with this text, so a line that means loose caps has to be
 * exactly this.
 */
export const BOTTLE_CAPS = 'Bottle caps';
/**
 * Every bottle-cap line of a station starts with this text; `withoutRepeats` relies on that start
 * to know that bags are on the list.
 */
const CAP_BAGS = 'Bottle-cap bags, one per pair';
/** Every card asks for the two caps at its foot, and nobody writes on the card itself. */
const FOR_CARD_PAIRS = 'For each pair with a card: a green cap, a red cap, paper and a pencil';

/** What an adult gets ready for a lesson screen; `material` is that screen's own. */
export function bringList(
  screen: LessonScreen,
  adult: ScriptAdult,
  facts: MaterialFacts,
  material: Pick<ScreenMaterial, 'dictation' | 'review'> = NO_MATERIAL,
): string[] {
  // The default `material` has neither dictation nor review, so a caller that leaves it out gets a
  // cap line only for a dictation widget or new sounds.
  switch (screen.layout_mode) {
    case 'WHOLE_CLASS':
      return adult === 'A1' ? wholeClassLines(screen.big_screen_ui, facts) : [];
    case 'SPLIT_STATION':
      return stationLines(screen.big_screen_ui, adult, facts, material);
    case 'BUDDY_ENGINE': {
      const { B1, B2 } = screen.big_screen_ui.reading;
      // Both classes may read the same book; the set then names it once.
      const titles = [...new Set([B1, B2])].join('; ');
      return [adult === 'A1' ? `Little books: ${titles}` : 'Your phone: today’s quick-check list'];
    }
    case 'GAME_AND_FOLD':
      if (adult !== 'A1') return [];
      return [
        screen.screen_id === 'P6'
          ? gameLine(screen.big_screen_ui, facts)
          : 'Little-book sheets, one per child',
      ];
  }
}

/**
 * The things that an adult's task speaks of: a plan may have given them another one. Those for a table
 * without children stay at home.
 */
export function thingsOfTask(
  { things, teacher_actions }: LessonScreen,
  adult: ScriptAdult,
  { absent = [] }: Pick<MaterialFacts, 'absent'>,
): string[] {
  const task = teacher_actions[adult];
  // A thing stays only if the task contains it letter for letter, capitals included. The first
  // letter is therefore raised last: “paper” changed to “Paper” any earlier would no longer be
  // found in the task.
  const named = (things?.[adult] ?? [])
    .filter(thing => task.includes(thing))
    .filter(thing => !absent.some(track => thing.includes(TRACK_NAMES[track])))
    .map(thing => thing.charAt(0).toUpperCase() + thing.slice(1));
  // “cap” in quotes is a word to read.
  return /(?<!“)\bcaps?\b/.test(task) ? [...named, BOTTLE_CAPS] : named;
}

/** Each thing once: the bags hold the bottle caps, and a station may name what its task speaks of. */
export function withoutRepeats(lines: readonly string[]): string[] {
  // The bags need a rule of their own: “Bottle-cap bags, one per pair” does not contain “Bottle
  // caps”, so the test for contained text would keep both.
  const hasBags = lines.some(line => line.startsWith(CAP_BAGS));
  // A line goes when a different line contains it, whatever the capitals: “Paper” is dropped
  // beside “Green paper”. The first condition keeps a line from removing itself; exact copies are
  // left to the set.
  const isNamedBy = (thing: string) => (line: string) =>
    line !== thing && line.toLowerCase().includes(thing.toLowerCase());
  return [...new Set(lines)].filter(
    line => !(hasBags && line === BOTTLE_CAPS) && !lines.some(isNamedBy(line)),
  );
}

/** What the pairs at the tables need besides their cards. */
export function thingsForCards(
  screen: LessonScreen,
  { cards = [], absent }: Pick<MaterialFacts, 'cards' | 'absent'>,
): readonly string[] {
  if (screen.layout_mode !== 'SPLIT_STATION') return [];
  const { right } = screen.big_screen_ui;
  // A track whose card is not found adds nothing, and with no card at all the result is empty.
  const used = CARD_TRACKS.filter(track => !absent?.includes(track)).flatMap(
    track => findMissionCard(cards, track, right[track].card_id) ?? [],
  );
  if (used.length === 0) return [];
  // Only papers first used in an earlier lesson count here; one that is new in this lesson stays
  // among the card's materials.
  const kept = used.flatMap(({ track, lesson }) =>
    keptPapersOf(track, lesson).filter(paper => !isFirstUse(paper, lesson)),
  );
  // Materials that are already kept papers are taken out, or the same thing would be named twice
  // in the line.
  const more = used.flatMap(({ track, materials }) => {
    const others = materials.filter(thing => !kept.some(({ material }) => material === thing));
    return others.length > 0 ? [`${shortLevelName(track)} also ${others.join(', ')}`] : [];
  });
  const fromBefore = kept.map(({ track, name }) => `${name} (${shortLevelName(track)})`).join(', ');
  // The parts form a single line. With nothing kept from before, `fromBefore` is falsy and the
  // filter removes it, so no heading stands without its list.
  const things = [FOR_CARD_PAIRS, ...more, fromBefore && `from earlier lessons: ${fromBefore}`];
  return [things.filter(Boolean).join('; ')];
}

function wholeClassLines({ story, flashcards }: WholeClassContent, facts: MaterialFacts): string[] {
  if (story) return [`Picture book on the screen: ${story.title}`];
  if (flashcards.length === 0) return [];
  const row = warmUpSignal(flashcards, facts);
  // “In this order” is promised only when the warm-up row could be worked out; otherwise the
  // screen's own flashcards are listed.
  return row
    ? [`Sound cards on the screen, in this order: ${row.cards.join(', ')}`]
    : [`Sound cards on the screen: ${flashcards.join(', ')}`];
}

function stationLines(
  { left, right }: SplitStationContent,
  adult: ScriptAdult,
  facts: MaterialFacts,
  { dictation, review }: Pick<ScreenMaterial, 'dictation' | 'review'>,
): string[] {
  if (adult === 'A1') {
    const { track, widgets } = left;
    if (facts.absent?.includes(track)) return [];
    // Widgets that need nothing give null, which `flatMap` drops through the empty array.
    const lines = widgets.flatMap(widget => toolLine(widget, track, facts) ?? []);
    // The screen adds words to build: those of new sounds, of a review, or picked for the lesson.
    const isAdded =
      !widgets.some(({ type }) => type === 'MASK_DICTATION') &&
      (hasSoundPages(track, facts) ||
        dictation !== null ||
        review?.lists.some(({ where }) => where === 'SCREEN'));
    // A dictation widget already brings its cap line through `toolLine`, so the extra one is added
    // only without such a widget.
    return isAdded ? [...lines, bottleCapLine(track, facts)] : lines;
  }
  if (adult === 'A2') return [];
  return [...cardsAtTables(right, facts.absent)];
}

/**
 * A class's own lesson in `tracks` comes before that of the screen; null means a sample lesson.
 */
function lessonOf(track: SoundTrack, { lesson_id, tracks }: MaterialFacts) {
  return tracks?.[track] ?? lesson_id;
}

function hasSoundPages(track: SoundTrack, facts: MaterialFacts): boolean {
  const lesson = lessonOf(track, facts);
  return lesson !== null && bringsNewSounds(track, lesson);
}

/**
 * The sounds can be listed only with both a lesson and the phonemes; without either, the plain
 * text about the bags remains.
 */
function bottleCapLine(track: SoundTrack, facts: MaterialFacts): string {
  const lesson = lessonOf(track, facts);
  if (!lesson || !facts.phonemes) return CAP_BAGS;
  return `${CAP_BAGS}, with every sound so far: ${lessonSoundLabels(track, lesson, facts.phonemes).join(', ')}`;
}

function toolLine(widget: GroupWidget, track: SoundTrack, facts: MaterialFacts): string | null {
  // The pages of new sounds have words of their own.
  const isReplaced = widget.type === 'SOUND_BUTTONS' || widget.type === 'ARM_TAP';
  // Has to come before the switch, which would otherwise list words that the class does not use in
  // this lesson.
  if (isReplaced && hasSoundPages(track, facts)) return null;
  switch (widget.type) {
    case 'SOUND_BUTTONS':
      return `Sound-button words: ${widget.words.map(({ word }) => word).join(', ')}`;
    case 'MASK_DICTATION':
      return bottleCapLine(track, facts);
    case 'ARM_TAP':
      return `Arm-tap words: ${widget.words.map(({ word }) => word).join(', ')}`;
    case 'MINIMAL_PAIRS':
      return `Sound pairs: ${widget.pairs.map(({ left, right }) => `${left} / ${right}`).join(', ')}`;
    case 'TRICKY_WORDS':
      return `Tricky words: ${orderByFamily(widget.words, facts.families ?? []).join(', ')}`;
    case 'SENTENCES':
      return `${widget.lines.length} sentences on the screen`;
    case 'WORD_CHAIN':
      return null;
  }
}

/** The words of a game, for each level its own. */
function gameLine(game: GameContent, { absent = [] }: Pick<MaterialFacts, 'absent'>): string {
  // When both levels have the same words in the same order, they share one entry, “INT and ADV” by
  // their short names; otherwise each has its own.
  const areAlike = tierWords(game, 'INT').join() === tierWords(game, 'ADV').join();
  const older: Track[][] = areAlike ? [['INT', 'ADV']] : [['INT'], ['ADV']];
  const groups: Track[][] = [['B1'], ['B2'], ...older];
  const lines = groups.flatMap(group => {
    // The first class present supplies the words. If INT is absent from a shared pair, ADV stands
    // alone with the same words; a group with nobody left gives no entry.
    const [first, ...others] = group.filter(track => !absent.includes(track));
    if (!first) return [];
    const names = [first, ...others].map(shortLevelName).join(' and ');
    // One game has whole sentences.
    const words = tierWords(game, first)
      .join(', ')
      .replace(/([.!?]),/g, '$1');
    // For whole sentences the comma after a closing mark is gone by now: “The cat sat., A dog
    // ran.” has become “The cat sat. A dog ran.”
    return [`${names} ${words}`];
  });
  return `Game words: ${lines.join(' · ')}`;
}
