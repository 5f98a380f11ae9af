/*
 * Builds one day's home practice from a family's plan and the lesson content. The plan's pack and
 * track choose the segments, and each segment becomes a gate whose steps come from the sounds,
 * words, book, story or mission card its source asks for. Prompts are chosen after the steps,
 * because a source may fall back to another kind of material. The day number is the only thing
 * that changes between sessions of one plan and content; it moves the rotating lists on.
 */
import { knownUpTo } from '../course/calendar/course-outline.ts';
import {
  HOME_PACKS,
  type HomePackId,
  type HomeSegment,
  parentTipById,
  personaliseTip,
} from '../course/cards/home-packs.ts';
import { homeWeekSounds } from '../course/lesson/home-weeks.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';
import { bookSteps, littleBookOf } from './home-book.ts';
import { missionCard } from './home-card.ts';
import type {
  GateContent,
  HomeStep,
  Practice,
  PracticeContent,
  PracticePayload,
} from './home-step.ts';
import { wordSteps } from './home-word-steps.ts';
import { latestLessonWords, rotatingPick, trickyWord } from './home-words.ts';

/**
 * `source` is what the pack asked for, even when the steps came from a fallback; `prompt` fits the
 * steps. `title` is empty when the material has none.
 */
export interface HomeGate {
  gate: HomeSegment['gate'];
  label: string;
  minutes: number;
  source: HomeSegment['source'];
  title: string;
  prompt: string;
  steps: HomeStep[];
}

/** What a family practises on one day. */
export interface HomeSession {
  pack: HomePackId;
  pack_title: string;
  track: Track;
  lesson: LessonId;
  week: number;
  goal_min: number;
  gates: HomeGate[];
  tip: { en: string; ig: string };
}

const GATE_NAMES: Readonly<Record<HomeSegment['gate'], string>> = {
  SOUNDS: 'Sounds',
  BLEND: 'Blend',
  WORDS: 'Words',
  STORY: 'Story',
};

/**
 * Shared by the tricky-word prompt and its replacement in `promptFor`, since both sets of steps
 * can end with a line from the book.
 */
const READ_BACK = 'Then read the line and let your child read it back.';

/**
 * Being a record over the sources, it must get an entry for each new source before the code
 * compiles.
 */
export const PROMPTS: Readonly<Record<HomeSegment['source'], string>> = {
  WEEK_SOUNDS: 'Listen, say the sound, and do the action.',
  TARGET_SOUNDS: 'Listen, say the sound, and do the action.',
  WEEK_WORDS: 'Tap each dot and slide the sounds together.',
  TRICKY_WORDS: `Say each tricky word. ${READ_BACK}`,
  MINI_BOOK_PAGE: 'Read the little book together, page by page. Then talk about the question.',
  STORY: 'Read the story together, then talk about the question.',
  CARD_WORDS: 'Read each word out loud.',
  GRAMMAR_CARD: 'Read each line. Find the capital letters and full stops.',
};

/** The same plan and day always give the same session. */
export function buildHomeSession(
  plan: PracticePayload,
  content: PracticeContent,
  daysSinceIssue: number,
): HomeSession {
  const pack = HOME_PACKS[plan.pack];
  const lesson = content.lessons.find(({ lesson_id }) => lesson_id === plan.lesson);
  // A day before the issue date counts as day 0, and part of a day is dropped. `lesson` is
  // undefined when the content lacks it; sounds and words can still be built, but book and story
  // stay empty.
  const practice = { plan, content, lesson, day: Math.max(0, Math.floor(daysSinceIssue)) };
  return {
    pack: plan.pack,
    pack_title: pack.title,
    track: plan.track,
    lesson: plan.lesson,
    week: plan.week,
    goal_min: plan.minutes,
    gates: homeSegments(plan).map((segment, i) => {
      const { title = '', steps } = gateContent(segment, practice);
      return {
        gate: segment.gate,
        label: `${i + 1}. ${GATE_NAMES[segment.gate]}`,
        minutes: segment.minutes,
        source: segment.source,
        title,
        prompt: promptFor(segment.source, steps),
        steps,
      };
    }),
    tip: parentTipOf(plan),
  };
}

/**
 * A card may have only lines or only words, whatever the pack asks for, and a class that has met no tricky
 * word yet reads others in their place.
 */
function promptFor(source: HomeSegment['source'], [first]: readonly HomeStep[]): string {
  // The first step stands for all, as `missionCard` returns either lines or words, never a mix.
  if (source === 'CARD_WORDS' || source === 'GRAMMAR_CARD') {
    const isLine = first?.kind === 'TEXT' && first.size === 'line';
    return PROMPTS[isLine ? 'GRAMMAR_CARD' : 'CARD_WORDS'];
  }
  // With no steps at all this is false, and the prompt of the source stays.
  const isPlainWord = first?.kind === 'WORD' && !first.word.tricky;
  return source === 'TRICKY_WORDS' && isPlainWord
    ? `${PROMPTS.WEEK_WORDS} ${READ_BACK}`
    : PROMPTS[source];
}

/** The plan's tip with the child's name in it; for an unknown tip that of the plan's pack. */
export function parentTipOf({ tip, pack, first_name }: PracticePayload): HomeSession['tip'] {
  // Compared with undefined, so that a tip numbered 0 would still be looked up.
  const known = tip === undefined ? null : parentTipById(tip);
  // The `!` relies on each pack's `tip_id` naming a tip that exists.
  return personaliseTip(known ?? parentTipById(HOME_PACKS[pack].tip_id)!, first_name);
}

export function homeSegments({
  pack,
  track,
}: Pick<PracticePayload, 'pack' | 'track'>): readonly HomeSegment[] {
  const { base, upper } = HOME_PACKS[pack];
  return track === 'INT' || track === 'ADV' ? upper : base;
}

/**
 * There is no default case, so the compiler reports a source that is added without a branch here.
 */
function gateContent(segment: HomeSegment, practice: Practice): GateContent {
  switch (segment.source) {
    case 'WEEK_SOUNDS':
    case 'TARGET_SOUNDS':
      return { steps: soundSteps(practice) };
    case 'WEEK_WORDS':
      return { steps: wordSteps(segment, practice) };
    case 'TRICKY_WORDS':
      return { steps: trickySteps(practice) };
    case 'MINI_BOOK_PAGE':
      return littleBook(segment, practice);
    case 'STORY':
      return story(segment, practice);
    case 'CARD_WORDS':
    case 'GRAMMAR_CARD':
      return missionCard(segment, practice);
  }
}

/** The child's own sounds first, but no more sounds than a week has. */
function soundSteps({ plan }: Practice): HomeStep[] {
  const focus = (plan.focus?.sounds ?? []).map(focusSoundId);
  const week = homeWeekSounds(plan.track, plan.lesson);
  // The set merges doubles: 'k' and 'ck' both become 'c_k'. With two own sounds and a week of
  // four, at most four remain and the week's last ones drop out; a longer own list is not cut to
  // the week's length.
  return [...new Set([...focus, ...week])]
    .slice(0, Math.max(focus.length, week.length))
    .map(phoneme => ({ kind: 'SOUND', phoneme }));
}

const FOCUS_SOUND_IDS: ReadonlyMap<string, string> = new Map([
  ['c', 'c_k'],
  ['k', 'c_k'],
  ['ck', 'c_k'],
  ['th', 'th_unvoiced'],
  ['oo', 'oo_long'],
]);

/**
 * ' CK ' becomes 'ck' and then 'c_k'; a sound that isn't in the map is used as typed, in small
 * letters.
 */
function focusSoundId(typed: string): string {
  const sound = typed.trim().toLowerCase();
  return FOCUS_SOUND_IDS.get(sound) ?? sound;
}

function trickySteps({ plan, content, lesson, day }: Practice): HomeStep[] {
  // The five at the end of the list of known tricky words.
  const known = knownUpTo(plan.track, plan.lesson).tricky.slice(-5).map(trickyWord);
  // The fallback starts four words further on each day, so day 1 begins where day 0 stopped and
  // wraps round at the end.
  const words =
    known.length > 0
      ? known
      : rotatingPick(
          latestLessonWords(content.lessons, plan.lesson, plan.track, content.known_aliens),
          4,
          day * 4,
        );
  const steps = words.map((word): HomeStep => ({ kind: 'WORD', word, alien: false }));
  const pages = (lesson && littleBookOf(lesson, plan.track)?.pages) ?? [];
  // Eight pages leave the third to the seventh, one of them a day; a book of one or two pages
  // offers them all. Without a book no line is added.
  const lines = pages.length < 3 ? pages : pages.slice(2, 7);
  return [...steps, ...rotatingPick(lines, 1, day).map(line)];
}

/**
 * The size 'line' is also what `promptFor` looks for to tell lines from words.
 */
function line(text: string): HomeStep {
  return { kind: 'TEXT', text, size: 'line' };
}

function littleBook({ questions = 0 }: HomeSegment, practice: Practice): GateContent {
  const { plan, content, lesson } = practice;
  const book = lesson && littleBookOf(lesson, plan.track);
  // Reached when the lesson is not in the content or the track has no little book.
  if (!book) return { steps: [] };
  return { title: book.title, steps: bookSteps(book, questions, plan, content) };
}

function story({ questions = 0 }: HomeSegment, { lesson }: Practice): GateContent {
  if (!lesson) return { steps: [] };
  // The first whole-class screen with a story is taken; later ones are ignored.
  const told = lesson.screens
    .map(screen => (screen.layout_mode === 'WHOLE_CLASS' ? screen.big_screen_ui.story : undefined))
    .find(found => found !== undefined);
  // The order matters: one question asks the literal one, two add inference, and moral comes
  // third.
  const { LITERAL, INFERENCE, MORAL } = lesson.tiered_qa.tiers;
  const asked = [LITERAL, INFERENCE, MORAL]
    .slice(0, questions)
    .map(({ question, answer = null }): HomeStep => ({ kind: 'QUESTION', question, answer }));
  // When no screen tells the story, its title comes from the questions' data and the steps are the
  // questions alone.
  return {
    title: told?.title ?? lesson.tiered_qa.story_title,
    steps: [...(told?.pages ?? []).map(({ text }) => line(text)), ...asked],
  };
}
