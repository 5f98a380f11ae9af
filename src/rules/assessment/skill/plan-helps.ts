/*
 * Gives the longer text behind the short names in a plan. Class steps are free text, so each one
 * is searched for the names in a table; home practices have ids, so theirs is a plain lookup. The
 * record type asks for a text for each HomePackId, so a new pack does not compile without one,
 * while a class step with an unlisted name just yields no help.
 */
import type { HomePackId } from '../../course/cards/home-packs.ts';

/** How the things go that a class step only names. */
const CLASS_HELPS: readonly (readonly [name: string, text: string])[] = [
  ['Silent Signal 3+2+1 cards', 'the sounds that the class says at the start of a lesson.'],
  [
    'Minimal Pair Battle',
    'say one of two words that sound alike, such as pan and pen. The child tells which one it was.',
  ],
  ['Arm Tapping', 'say a word. The child taps each of its sounds on its arm, then says the word.'],
  ['Word Chain', 'the child reads words with sounds it was taught, one after the other.'],
  [
    'made-up word breakdown',
    'show a made-up word. The child says its sounds one by one, then reads it.',
  ],
  ['tricky-word flash', 'show a word for a moment. The child reads it at once.'],
  ['Tiered Q&A', 'questions about the story, from easy to hard.'],
  [
    'four-part bookmark',
    'the child says what may come next, asks a question, asks about a hard word, and tells the story in a sentence.',
  ],
  [
    'colour-underline and punctuation fix card',
    'the child underlines each kind of word in its own colour and puts in missing capital letters and full stops.',
  ],
];

/**
 * A name must stand in the step exactly, capitals included. A step that names two things gets two
 * helps, in the order of the table and not of the step; one that names none gets an empty list.
 * Only the first letter is raised: 'tricky-word flash' becomes 'Tricky-word flash: show a word…'.
 */
export function classStepHelps(step: string): string[] {
  return CLASS_HELPS.flatMap(([name, text]) =>
    step.includes(name) ? [`${name.charAt(0).toUpperCase()}${name.slice(1)}: ${text}`] : [],
  );
}

/** How a home practice goes, of which a plan says only the title. */
export const HOME_HELPS: Readonly<Record<HomePackId, string>> = {
  HP_WEEK:
    'The words and the story of the week, from the practice link or the papers that go home.',
  HP_SOUNDS: 'The family writes a few sounds on paper. The child taps each one and says it.',
  HP_BLEND:
    'The family writes made-up words with a dot under each sound. The child taps the dots, says the sounds and reads the word.',
  HP_READ:
    'The family reads a line aloud and the child reads it back. Then the child reads tricky words, one by one.',
  HP_UNDERSTAND: 'The family reads or tells a story, then asks the child three questions about it.',
  HP_GRAMMAR: 'The child reads a few lines and finds the capital letters and full stops.',
};
