/*
 * Builds the reading record and the storyboard for a theme pack from a title and the lines of one
 * passage. The passage is marked as decodable whatever the lines are, so the caller must pass
 * lines that the children can read.
 */
import { READING_RECORD_LESSONS } from '../../rules/course/cards/kept-papers.ts';
import type { MissionSheet } from '../../rules/course/cards/mission-sheets.ts';

/** The two sheets of a theme pack. Only the passage of the reading record is the pack's own. */
export function missionSheets(title: string, lines: readonly string[]): MissionSheet[] {
  // The reading record has to stay first, because the mission card tests take the first sheet and
  // throw if it is another. Its tries follow the list of reading lessons, one for each, while the
  // storyboard names its two lessons here.
  return [
    {
      id: 'FLUENCY_RECORD',
      title: 'My one-minute reading',
      how: [
        'Read aloud to your partner. Your partner follows with a finger.',
        'At “stop” your partner marks the last word you read.',
        'Count your words: the numbers at the ends of the lines help you. Write the total in the table.',
        'Next time try to beat your own number. Only your own!',
      ],
      passage: { title, decodable: true, lines },
      tries: READING_RECORD_LESSONS.map(lesson => ({ lesson, track: 'INT' })),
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
}
