import {
  GRAMMAR_ACTIONS,
  grammarAction,
  grammarActionBlock,
} from '../../rules/course/cards/grammar-actions.ts';
import type { ExtraCard } from '../../rules/course/cards/mission-cards.ts';
import { ACTION_CALLS } from '../../rules/course/lesson/screen-calls.ts';

/** Cards that belong to no lesson and no pack. */
export const EXTRA_CARDS: readonly ExtraCard[] = [
  {
    id: 'WHERE_WORDS',
    for_line: 'Book Circle',
    for_band: 'ADV',
    teacher_line: 'For Advanced and Book Circle helpers who finish early.',
    title: 'Words that tell where, in green',
    task_line: 'Extra card: find the words that tell where; write them in green.',
    minutes: 10,
    materials: ['GREEN pencil'],
    front: [
      {
        kind: 'STEPS',
        items: [
          'Some words tell where a thing is: in the bag, on the roof.',
          'Copy each sentence. Underline that word in GREEN.',
          'Read each sentence to your partner. Do the action for the green word.',
          'Check each other’s work. Then turn the card over.',
        ],
      },
      { kind: 'ACTION', ...grammarActionBlock(GRAMMAR_ACTIONS, 'PREPOSITION') },
      {
        kind: 'WORDS',
        label: 'Words that tell where',
        words: grammarAction(GRAMMAR_ACTIONS, 'PREPOSITION').examples,
      },
      {
        kind: 'SENTENCES',
        label: 'Copy and find the word that tells where',
        items: [
          'The goat sleeps under the tree.',
          'The rice is in the pot.',
          'My book is on the mat.',
          'Obi sits next to Ada.',
          'The hen hides behind the hut.',
          'The ball is between two stones.',
        ],
      },
    ],
    back: [
      {
        kind: 'ANSWERS',
        label: 'Words that tell where (GREEN)',
        items: ['under', 'in', 'on', 'next to', 'behind', 'between'],
      },
      { kind: 'NOTE', text: 'Next to is two words, but it tells one place. Underline both.' },
    ],
    next: 'Write three sentences about where things are in your home. Underline the green words.',
    rule_note: [
      'In, on and under tell where a thing is.',
      'Next to, behind and between tell where too.',
    ],
    rule_note_side: 'front',
    igbo_prompt: ACTION_CALLS.WRITE,
    needs_review: true,
  },
];
