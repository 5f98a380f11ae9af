/*
 * Describes short teaching routines as data: each has a reason, ordered steps, side notes and
 * sometimes a table with two columns. The steps and notes are written by hand, but the tables draw
 * on the course rules, so the guide shows the same tricky words, colours and actions as the rest
 * of the course. The tables are built once, when the module loads, and nothing changes them
 * afterwards. Text written by hand that repeats a number from those lists does not follow them by
 * itself.
 */
import { GRAMMAR_ACTIONS, GRAMMAR_PART_COLOURS } from '../../rules/course/cards/grammar-actions.ts';
import { TRICKY_FAMILIES } from '../../rules/course/words/lists/tricky-words.ts';

/**
 * The shape of a reference table under a move. Heading and rows are both pairs, so a third column
 * would mean changing the two types together.
 */
export interface MoveTable {
  readonly caption: string;
  readonly head: readonly [string, string];
  /**
   * Each row is a tuple of exactly two strings, so a plain string[] does not fit, even if it
   * happens to hold two items.
   */
  readonly rows: readonly (readonly [string, string])[];
}

export interface TeachingMove {
  readonly id: string;
  readonly title: string;
  readonly why: string;
  /**
   * Said and done in this order, so the position in the array is the step number.
   */
  readonly steps: readonly string[];
  /**
   * Notes stand apart from the steps because they can be read in any order. Each move has one
   * headed “Let it go”, which tells the adult which slips to leave alone.
   */
  readonly notes: readonly { readonly head: string; readonly text: string }[];
  /**
   * Left out for moves that need no reference list, so check that it is there before reading its
   * rows.
   */
  readonly table?: MoveTable;
}

/**
 * “Five” is typed by hand and matches the length of the list below. Adding or removing a move
 * means changing this sentence too.
 */
export const TEACHING_MOVES_LEAD =
  'Five short moves that work in every lesson. Each takes a few minutes and needs nothing new.';

/**
 * For tricky words, each family becomes one row: the words “he” and “she” would be joined as “he,
 * she”, with the family's hint beside them. The 72 in the caption is not counted from the list, so
 * it has to be changed along with it. For grammar, the part is the key that looks up the colour,
 * and the label joins name and colour. There, “as const” keeps each pair a tuple; as string[] it
 * would not fit the row type. The tense row is added last by hand, because it comes from a
 * separate entry and shows no colour.
 */
export const TEACHING_MOVES: readonly TeachingMove[] = [
  {
    id: 'dictation',
    title: 'One-minute dictation',
    why: 'A child can guess a word when reading, but not when building it. Three words show you who hears every sound.',
    steps: [
      'In Groups, go to *Listen and build*. The word starts covered. Take it from your notes and say it twice: “Bag. Bag.”',
      'Say: “Tap the sounds on your arm.” Tap with the children: b, a, g.',
      'Say: “Now build it.” They use bottle caps, or write it.',
      'Show the word: press M. Say: “Check each sound. Fix your own word.”',
      'Read the word together, then go to the next. If a child is stuck, say the word slowly and ask: “What comes first?”',
    ],
    notes: [
      {
        head: 'The words',
        text: 'Use the words that the big screen gives in Groups. They need only sounds that the class has met. [Teach › Lessons](/curriculum) shows them before class.',
      },
      {
        head: 'Intermediate and Advanced',
        text: 'They work in pairs with the words on the back of their card. One reads, one writes, then they swap.',
      },
      { head: 'Let it go', text: 'Untidy letters, and k for c in a word they have not seen yet.' },
      {
        head: 'Watch closely',
        text: 'A missing last sound (“ba” for bag) or an added vowel (“bagi”). Tap the sounds again together. If it keeps happening, save a note in *Phone › Class notes*.',
      },
    ],
  },
  {
    id: 'tricky',
    title: 'Tricky words in three steps',
    why: 'Most letters of a tricky word do their usual job. Children sound those out and learn only the small tricky part by heart. Say the word first; then come three steps.',
    steps: [
      'Show the word and say it in a sentence: “Said. Mama said, come and eat.”',
      'Sound out the easy part. Say: “These letters we know: s and d.”',
      'Point to the tricky part. Say: “Here, a-i says /e/. We learn this part by heart.”',
      'Cover the word. The children say it, write it in the air, then look and check. If a child is stuck, show it again and give the first sound.',
    ],
    notes: [
      {
        head: 'Families',
        text: 'Link a new word to one they know: “You know he. This is she.” The table below has every family.',
      },
      {
        head: 'Intermediate and Advanced',
        text: 'Let them find the tricky part themselves. Then they cover the word, write it and check.',
      },
      {
        head: 'Let it go',
        text: '“De” for the and “dey” for they. That is accent; the word was read.',
      },
      {
        head: 'Not this',
        text: 'Do not teach a word by its shape, or let children guess it from the picture.',
      },
    ],
    table: {
      caption: 'All 72 tricky words by family',
      head: ['Words', 'What is tricky'],
      rows: TRICKY_FAMILIES.map(({ words, hint }) => [words.join(', '), hint]),
    },
  },
  {
    id: 'story-talk',
    title: 'Story talk',
    why: 'Children understand more of a story when they talk about it. You take a short answer and give it back a little longer, so they hear a whole English sentence that is their own.',
    steps: [
      'Stop at a page and ask one question: “What is the goat doing?”',
      'Wait. Count to five in your head. If nobody answers, give a choice: “Is it eating or sleeping?”',
      'Take the answer kindly, even one word: “Yes, eating.”',
      'Give it back as a sentence, with one thing more: “The goat is eating Mama’s yam.”',
      'Let the whole class say your sentence. Then read on.',
    ],
    notes: [
      {
        head: 'One repeat is enough',
        text: 'Do not drill the sentence. Stop two or three times in a book, so that it stays a story.',
      },
      {
        head: 'Igbo is welcome',
        text: 'A right answer in Igbo is a right answer. Say “Yes”, then give it back in English.',
      },
      {
        head: 'Let it go',
        text: 'Slips of grammar. If a child says “He go market”, say “Yes, he goes to the market” and go on.',
      },
      {
        head: 'Where to find it',
        text: 'Each story’s questions and answers are in *Teach › Lessons*, on the *Shared* tab. In class they are in your notes: *Teach › Sessions*, *Run the session*, on the laptop’s own screen.',
      },
    ],
  },
  {
    id: 'catch-up',
    title: 'Catch-up groups',
    why: 'A child who misses one sound stumbles on every word that has it. Fifteen minutes with three to five children who need the same sound can close that gap.',
    steps: [
      'Before class, open *Students › Sounds*. Under *Catch-up groups*, press *Print group card*.',
      'Call the children quietly, before class or halfway through Groups. Say: “Come and play a game with me.”',
      'Show the letter and say its sound. The children say it together, then one by one.',
      'Read the words on the card together, then play its game. If a child is stuck, count to three and give the first sound.',
      'End with a word that each child can read. Tick who came on the card, and put it in the folder.',
    ],
    notes: [
      {
        head: 'Same group, same adult',
        text: 'Keep them together for a few weeks. The app works the groups out afresh from new results and does not save them, so keep the card.',
      },
      {
        head: 'No scores',
        text: 'This is practice. Once the children know the sound, call on each of them for it on a club day: *Score children*, then *Call on*.',
      },
      {
        head: 'Never on the big screen',
        text: 'Do not show the list or read it out. Never call it the slow group.',
      },
      {
        head: 'Let it go',
        text: 'Accent, and slips on other sounds. Work on today’s sounds only.',
      },
    ],
  },
  {
    id: 'grammar',
    title: 'Grammar actions',
    why: 'Each kind of word has one colour and one action. With their hands the whole class can answer at once, and you see who is not sure.',
    steps: [
      'Read one short sentence together: “The big goat runs.”',
      'Name one kind of word and show its action: “A verb is a doing word. Roll your hands.”',
      'Read the sentence again, slowly. The children do the action when they hear that word: “runs”.',
      'Ask for another word that fits: “The big goat … jumps, eats, sleeps.” If they are stuck, ask: “What is the goat doing?”',
    ],
    notes: [
      {
        head: 'When',
        text: 'For two minutes, when an Intermediate or Advanced card is about grammar. Add one new kind of word at a time.',
      },
      {
        head: 'Words that tell where',
        text: 'Show them with real things first. Put a cap on, under and behind a book, and ask: “Where is it?”',
      },
      {
        head: 'Let it go',
        text: 'The long names. A child who says “doing word” or does the right action has understood.',
      },
    ],
    table: {
      caption: 'Word colours and their actions',
      head: ['Colour', 'Action'],
      rows: [
        ...GRAMMAR_ACTIONS.actions.map(
          ({ part, name, action }) => [`${name} · ${GRAMMAR_PART_COLOURS[part]}`, action] as const,
        ),
        ['Tenses', GRAMMAR_ACTIONS.tense.line],
      ],
    },
  },
];
