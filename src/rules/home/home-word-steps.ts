/*
 * Builds the WORD steps of a home practice segment from two lists, real words and made-up ones.
 * Both lists begin with the child's focus words and are filled from shared material: the newest
 * suitable lesson for real words, the content's aliens for the others. The day number turns the
 * filling words round, so the same inputs give the same steps. One lookup turns focus spellings
 * into sound-button words, and the two lists are interleaved last.
 */
import type { HomeSegment } from '../course/cards/home-packs.ts';
import { soundButtonWord } from '../course/lesson/lesson-builders.ts';
import type { SoundButtonWord } from '../course/words/sound-buttons.ts';
import type { HomeStep, Practice, PracticeContent, PracticePayload } from './home-step.ts';
import {
  latestLessonWords,
  lessonSoundButtonWords,
  rotatingPick,
  wordBySpelling,
} from './home-words.ts';

/** Real and made-up words to blend: those chosen for the child, then the lesson's. */
export function wordSteps({ minutes }: HomeSegment, { plan, content, day }: Practice): HomeStep[] {
  const isLong = minutes >= 5;
  const realCount = isLong ? 4 : 3;
  // HP_BLEND takes three whatever the minutes; another pack takes two from five minutes on, else
  // one.
  const alienCount = plan.pack === 'HP_BLEND' ? 3 : isLong ? 2 : 1;
  const { words = [], alien_words = [] } = plan.focus ?? {};
  const isAlien = (word: string) => alien_words.includes(word) || content.known_aliens.has(word);
  const focus = [...new Set([...words, ...alien_words])];
  const lookUp = focusWordLookup(plan, content);
  const real = topUp(
    focus.filter(word => !isAlien(word)).map(lookUp),
    latestLessonWords(content.lessons, plan.lesson, plan.track, content.known_aliens),
    realCount,
    day,
  );
  const aliens = topUp(
    focus.filter(isAlien).map(lookUp),
    content.aliens.map(word => soundButtonWord(word)),
    alienCount,
    day,
  );
  return mixed(real, aliens);
}

function focusWordLookup(
  { track }: PracticePayload,
  content: PracticeContent,
): (word: string) => SoundButtonWord {
  const known = new Map<string, SoundButtonWord>();
  const lessonWords = content.lessons.flatMap(lesson =>
    lessonSoundButtonWords(lesson, track, content.known_aliens),
  );
  // Later entries overwrite earlier ones, so a lesson's cut into sounds wins over an alien's of
  // the same spelling.
  for (const word of [...content.aliens.map(word => soundButtonWord(word)), ...lessonWords]) {
    known.set(word.word.toLowerCase(), word);
  }
  return word => known.get(word) ?? wordBySpelling(word);
}

/** Words chosen for the child are never cut; the lesson's words fill the places left. */
function topUp(
  focus: readonly SoundButtonWord[],
  others: readonly SoundButtonWord[],
  count: number,
  day: number,
): SoundButtonWord[] {
  const chosen = new Set(focus.map(({ word }) => word));
  const free = others.filter(({ word }) => !chosen.has(word));
  // The start moves by a whole count each day: with count 3 and one focus word, day 2 fills two
  // places from index 6, wrapping round the free words.
  return [...focus, ...rotatingPick(free, Math.max(0, count - focus.length), day * count)];
}

/** One made-up word after every second real one, the others at the end. */
function mixed(real: readonly SoundButtonWord[], aliens: readonly SoundButtonWord[]): HomeStep[] {
  const left = aliens.map((word): HomeStep => ({ kind: 'WORD', word, alien: true }));
  // Real r1 r2 r3 with aliens a1 a2 become r1 r2 a1 r3 a2: splice empties `left`, and what remains
  // is appended below.
  const steps = real.flatMap((word, i): HomeStep[] => {
    const step: HomeStep = { kind: 'WORD', word, alien: false };
    return i % 2 === 1 ? [step, ...left.splice(0, 1)] : [step];
  });
  return [...steps, ...left];
}
