/*
 * Collects what the voice has to record, in two lists. `pairWords` gives the words that get files
 * of their own, and `spokenTexts` gives the words of the course content together with the texts of
 * home practice. For the latter, `homeSteps` builds the sessions themselves and reads their steps,
 * so the texts come from the same rules as the practice. The speech packs leave out of the second
 * list what the first one holds.
 */
import { isFields } from '../../../src/base/fields.ts';
import { LESSON_RECORDS } from '../../../src/content/lessons/lesson-records.ts';
import { seasonRegistry } from '../../../src/content/seasons/registry.ts';
import { HOME_PACKS, type HomePackId } from '../../../src/rules/course/cards/home-packs.ts';
import { LAYER2_WORDS } from '../../../src/rules/course/words/lists/pattern-bank.ts';
import { TRICKY_WORDS } from '../../../src/rules/course/words/lists/tricky-words.ts';
import { LAYER1_WORDS } from '../../../src/rules/course/words/lists/word-bank-1.ts';
import { ALIEN_WORDS, KNOWN_ALIEN_WORDS } from '../../../src/rules/home/alien-words.ts';
import { lastWeekBook } from '../../../src/rules/home/home-book.ts';
import { buildHomeSession } from '../../../src/rules/home/home-session.ts';
import type { HomeStep } from '../../../src/rules/home/home-step.ts';
import { spokenText } from '../../../src/rules/home/play/step-texts.ts';
import { isSingleWord, normaliseSpokenText } from '../../../src/rules/media/audio/spoken-text.ts';
import { recordingItems } from '../../../src/rules/media/recordings/recording-items.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../../src/rules/model/club-constants.ts';
import { LESSON_IDS, type LessonId } from '../../../src/rules/model/lesson-ids.ts';
import { TRACKS, type Track } from '../../../src/rules/model/tracks.ts';
import { soundJourneyFor } from '../../../src/rules/planning/journey/sound-journey.ts';

/** Lessons may take their sound pairs from these, whether or not one does today. */
const PAIR_WORDS = `
  as at back bad bag ban band bang bar bark been big bin boil boy bus bust car card cart chick chip
  cloud coat collect correct cot dad deep dig dip dis dish fan far farm feet fish fit fix fool full
  gate get goat got had hand hard harm hit kin king lap lock log lot loud main man mash mat miss mix
  ouch out pad pain pan pass past peep pen pig pin pip pod pond pool pouch pout pull quick quit rain
  ran rang road rod rug rush sash sat seat sick sin sing sit six soak sock sport star start stun sun
  support tack tax ten tent thin this tin van wait wet wig win wing wish`;

/** Home practice moves through its lists day by day; by then it has shown all of the longest. */
const PRACTICE_DAYS = 28;

/** The words that get a file of their own: all that a drill may ask children to tell apart. */
export function pairWords(): string[] {
  // Words that the seasons' recordings already drill join the fixed list, and the set drops those
  // in both. `textsByKey` looks up normalised texts among these, so a word must be spelled in its
  // normalised form to be kept out of the packs.
  const drilled = recordingItems(seasonRegistry).filter(item => item.kind === 'WORD');
  return [...new Set([...PAIR_WORDS.trim().split(/\s+/), ...drilled.map(item => item.say)])].sort();
}

/** Every word and sentence that a screen offers to say, as it is written there. */
export function spokenTexts(): string[] {
  const lessons = THEME_PACK_IDS.flatMap(seasonRegistry.lessonsOf);
  const journeys = LESSON_IDS.map(lesson => soundJourneyFor(lesson, 'B1'));
  // An entry under `word` may hold a phrase; only what is a single word after normalising passes.
  // Sentences come from the home steps below.
  const words = [LAYER1_WORDS, LAYER2_WORDS, TRICKY_WORDS, LESSON_RECORDS, lessons, journeys]
    .flatMap(source => wordsIn(source))
    .filter(word => isSingleWord(normaliseSpokenText(word)));
  // Every combination of season, lesson and track is built, since each can lead to other steps.
  const atHome = THEME_PACK_IDS.flatMap(season =>
    LESSON_IDS.flatMap(lesson => TRACKS.flatMap(track => homeSteps(season, lesson, track))),
  );
  // Steps without a spoken text add nothing. The set merges identical spellings only; of texts
  // that share a clip key, `textsByKey` later keeps the last, so one from home practice wins over
  // a bare word.
  return [...new Set([...words, ...atHome.flatMap(step => spokenText(step) ?? [])])];
}

/** What stands under `word` or `words`, at any depth: the words of cards, blends and dictations. */
function wordsIn(value: unknown, field = ''): string[] {
  if (typeof value === 'string') return field === 'word' || field === 'words' ? [value] : [];
  // A list passes its own field name on to its items, while an object gives each value a new one.
  // So `{ words: ['cat', { word: 'dog', hint: 'pet' }] }` yields `cat` and `dog`, but not `pet`.
  if (Array.isArray(value)) return value.flatMap(item => wordsIn(item, field));
  if (!isFields(value)) return [];
  return Object.entries(value).flatMap(([name, inner]) => wordsIn(inner, name));
}

function homeSteps(season: ThemePackId, lesson: LessonId, track: Track): HomeStep[] {
  const { lessons, mission_cards } = seasonRegistry.seasonOf(season);
  // Only tracks B1 and B2 have alien words of their own; any other track gets an empty list.
  const aliens = track === 'B1' || track === 'B2' ? ALIEN_WORDS[lesson][track] : [];
  const content = { lessons, cards: mission_cards, aliens, known_aliens: KNOWN_ALIEN_WORDS };
  // `pack` is missing on purpose: each session below adds its own, and the book is made without
  // one.
  const child = {
    track,
    lesson,
    week: 1,
    minutes: 10,
    first_name: '',
    issued_on: '',
    progress: [],
  };
  // Days count from 0, so each pack is built for days 0 to 27. Many steps recur, which does no
  // harm because `spokenTexts` removes the duplicates.
  const sessions = (Object.keys(HOME_PACKS) as HomePackId[]).flatMap(pack =>
    Array.from({ length: PRACTICE_DAYS }, (_, day) =>
      buildHomeSession({ ...child, pack }, content, day),
    ),
  );
  // There may be no book for this child; then the steps of the sessions are the whole result.
  return [
    ...sessions.flatMap(({ gates }) => gates.flatMap(gate => gate.steps)),
    ...(lastWeekBook(child, content)?.steps ?? []),
  ];
}
