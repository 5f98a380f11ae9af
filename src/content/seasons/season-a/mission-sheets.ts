import type { MissionSheet } from '../../../rules/course/cards/mission-sheets.ts';

export const SEASON_A_MISSION_SHEETS: readonly MissionSheet[] = [
  {
    id: 'FLUENCY_RECORD',
    title: 'My one-minute reading',
    how: [
      'Read aloud to your partner. Your partner follows with a finger.',
      'At “stop” your partner marks the last word you read.',
      'Count your words: the numbers at the ends of the lines help you. Write the total in the table.',
      'Next time try to beat your own number. Only your own!',
    ],
    passage: {
      title: 'Market Day',
      decodable: true,
      lines: [
        'It is market day, and Mama has ten things on her big list.',
        'Nkechi takes the green bag, and Obi takes the goat.',
        'The bus is full, so they all run to market.',
        '“Fresh fish! Red pepper! Sweet yams! Come here!” shouts a man.',
        'Obi looks at a long red kite.',
        'The goat looks at the list. Crunch! Munch!',
        '“Stop! That is my list!” yells Mama, but she is late.',
        '“I can sing it!” Nkechi tells her. “Wait, Mama!”',
        '“Ten yams, six eggs, a fish, a pot of beans, and soap for Obi.”',
        'Mama smiles. “Good! And next time, that goat has to stay at home.”',
      ],
    },
    tries: [
      { lesson: 'L06', track: 'INT' },
      { lesson: 'L08', track: 'INT' },
      { lesson: 'L11', track: 'INT' },
    ],
    needs_review: true,
  },
  {
    id: 'STORYBOARD',
    title: 'My story plan',
    how: [
      'Draw a small picture in each box and write a few words under it.',
      'Box 1 is the start, box 8 is the end.',
    ],
    boxes: [
      'Who and where?',
      'What do they want?',
      'Then…',
      'Then…',
      'Oh no! The problem',
      'Then…',
      'How it is fixed',
      'The end',
    ],
    tries: [
      { lesson: 'L04', track: 'ADV' },
      { lesson: 'L08', track: 'ADV' },
    ],
    needs_review: true,
  },
];
