import { expect, test } from 'vitest';
import { withStation } from '../../testing/course/lessons.ts';
import { aReadingLesson } from '../../testing/course/reading-lesson.ts';
import type { MissionCard } from '../course/cards/mission-cards.ts';
import { soundButtonWord } from '../course/lesson/lesson-builders.ts';
import { ALIEN_WORDS } from './alien-words.ts';
import { lastWeekBook } from './home-book.ts';
import { buildHomeSession } from './home-session.ts';
import type { HomeStep, PracticeContent, PracticePayload } from './home-step.ts';

const PAGES = [
  'Warm-up.',
  'Sam sat.',
  '“Nap, I said!”',
  '3 taps',
  'Pat',
  'Tap',
  'Sit',
  'Who sat? Sam did.',
];

const content: PracticeContent = {
  lessons: [
    aReadingLesson('L02', ['s|a|t', 'n|a|p', 't|i|n', 'p|a|n', 'p|i|t', 't|a|s', 'S|a|m'], PAGES),
    aReadingLesson('L03', [], PAGES),
  ],
  cards: [],
  aliens: ALIEN_WORDS.L03.B1,
  known_aliens: new Set(['tas', 'sek']),
};

const plan: PracticePayload = {
  pack: 'HP_BLEND',
  track: 'B1',
  lesson: 'L03',
  week: 4,
  minutes: 12,
  first_name: 'Ada',
  issued_on: '2026-02-02',
  progress: [],
};

const session = (fields: Partial<PracticePayload> = {}, day = 0, using = content) =>
  buildHomeSession({ ...plan, ...fields }, using, day);

/** Words as read; a made-up one in brackets. */
const words = (steps: HomeStep[] = []) =>
  steps.flatMap(step => {
    if (step.kind !== 'WORD') return [];
    return step.alien ? `(${step.word.word})` : step.word.word;
  });

test('real words come from the nearest lesson that has some, mixed with made-up ones', () => {
  const blend = session().gates[1];
  expect(blend).toMatchObject({ gate: 'BLEND', label: '2. Blend', minutes: 6 });
  expect(words(blend?.steps)).toEqual(['sat', 'nap', '(seck)', 'tin', 'pan', '(kep)', '(nep)']);
  expect(words(session({}, 1).gates[1]?.steps)).toEqual([
    'pit',
    'sat',
    '(seck)',
    'nap',
    'tin',
    '(kep)',
    '(nep)',
  ]);
  expect(words(session({ pack: 'HP_SOUNDS' }).gates[1]?.steps)).toHaveLength(4);
});

test('a word that the lesson made up is not practised as a real one', () => {
  const madeUp = soundButtonWord('p|e|f', { made_up: true });
  const lesson = withStation(aReadingLesson('L03', []), 'B1', [
    { type: 'SOUND_BUTTONS', words: [madeUp, soundButtonWord('s|u|n')] },
  ]);
  const using = { ...content, lessons: [lesson] };
  expect(words(session({}, 0, using).gates[1]?.steps)).toEqual(['sun', '(seck)', '(kep)', '(nep)']);
});

test('words chosen for the child come first and are never cut', () => {
  const focus = {
    words: ['ship', 'nap', 'a', 'b', 'c'],
    alien_words: ['zib'],
    sounds: ['k', 'ck'],
  };
  const { gates } = session({ focus });
  expect(words(gates[1]?.steps)).toEqual([
    'ship',
    'nap',
    '(zib)',
    'a',
    'b',
    '(seck)',
    'c',
    '(kep)',
  ]);
  expect(gates[1]?.steps[0]).toMatchObject({
    word: { segments: [{ text: 'sh', mark: 'dash' }, { text: 'i' }, { text: 'p', stop: true }] },
  });
  expect(gates[0]?.steps[0]).toEqual({ kind: 'SOUND', phoneme: 'c_k' });
  expect(gates[0]?.steps[1]).not.toEqual({ kind: 'SOUND', phoneme: 'c_k' });
});

test('the little book is read page by page, its words with their sound buttons', () => {
  const story = session().gates[2];
  expect(story).toMatchObject({ label: '3. Story', title: 'Book of L03' });
  expect(story?.steps).toHaveLength(8);
  expect(story?.steps[1]).toMatchObject({
    page: 2,
    of: 7,
    tokens: [
      { text: 'Sam', word: null },
      { text: 'sat', word: { word: 'sat' }, after: '.' },
    ],
  });
  expect(story?.steps[2]).toMatchObject({
    tokens: [
      {
        before: '“',
        text: 'Nap',
        word: { word: 'Nap', segments: [{ text: 'N' }, {}, {}] },
        after: ',',
      },
      { text: 'I', word: null },
      { text: 'said', after: '!”' },
    ],
  });
  const later = { ...content, lessons: [aReadingLesson('L07', [], PAGES)] };
  expect(session({ lesson: 'L07' }, 0, later).gates[2]?.steps[2]).toMatchObject({
    tokens: [{}, { text: 'I', word: { tricky: true } }, {}],
  });
  expect(story?.steps[3]).toMatchObject({ tokens: [{ text: '3', word: null }, { text: 'taps' }] });
  expect(story?.steps[7]).toEqual({ kind: 'QUESTION', question: 'Who sat?', answer: null });
});

test('last week’s book can be read again, but there is none before the first lesson', () => {
  expect(lastWeekBook(plan, content)).toMatchObject({ lesson: 'L02', title: 'Book of L02' });
  expect(lastWeekBook({ ...plan, lesson: 'L02' }, content)).toBeNull();
  expect(lastWeekBook({ ...plan, lesson: 'L01' }, content)).toBeNull();
  expect(lastWeekBook({ ...plan, track: 'INT' }, content)).toBeNull();
});

test('older children practise with their latest mission card and the story', () => {
  const card = {
    track: 'INT',
    lesson: 'L02',
    title: 'Names',
    front: [
      { kind: 'WARMUP', words: ['last'] },
      { kind: 'WORDS', label: '', words: ['star', 'two words'] },
      {
        kind: 'SENTENCES',
        label: 'Mend them',
        items: ['one.', 'Two', 'Three.', 'Four.'],
        mended: ['One.', 'Two.', 'Three.', 'Four.'],
      },
    ],
  } as unknown as MissionCard;
  const later = { ...card, lesson: 'L04' as const };
  const using = { ...content, cards: [later, card] };
  const { gates } = session({ pack: 'HP_GRAMMAR', track: 'INT' }, 1, using);
  expect(gates.map(gate => gate.label)).toEqual(['1. Words', '2. Story']);
  expect(gates[0]?.steps).toEqual(
    ['Four.', 'One.', 'Two.'].map(text => ({ kind: 'TEXT', text, size: 'line' })),
  );
  expect(gates[1]?.title).toBe('The Book on the Road');
  expect(gates[1]?.steps.at(-1)?.kind).toBe('QUESTION');
  const week = session({ pack: 'HP_WEEK', track: 'INT' }, 0, using).gates[0];
  expect(week?.steps).toMatchObject([{ text: 'star', size: 'word' }, { text: 'last' }]);
  expect(week?.prompt).toBe('Read each word out loud.');
  const onlyLines = { ...content, cards: [{ ...card, front: card.front.slice(2) }] };
  expect(session({ pack: 'HP_WEEK', track: 'INT' }, 0, onlyLines).gates[0]).toMatchObject({
    prompt: 'Read each line. Find the capital letters and full stops.',
    steps: [{ text: 'One.' }, { text: 'Two.' }, { text: 'Three.' }],
  });
  const spot = { kind: 'SPOT_THE_MISTAKE', title: 'Spot the mistake: The Kite' } as const;
  const story = { kind: 'PASSAGE', title: 'The Kite', decodable: true } as const;
  const front = [{ ...story, lines: ['It flies in the soup.'], mended: ['It flies in the sky.'] }];
  const spotting = { ...content, cards: [{ ...card, ...spot, front }] };
  expect(session({ pack: 'HP_GRAMMAR', track: 'INT' }, 0, spotting).gates[0]).toMatchObject({
    title: 'The Kite',
    steps: [{ text: 'It flies in the sky.' }],
  });
});

test('a plan for a lesson that is not there still has its sounds and words', () => {
  const { gates } = session({}, 0, { ...content, lessons: content.lessons.slice(0, 1) });
  expect(gates[2]?.steps).toEqual([]);
  expect(words(gates[1]?.steps)).toHaveLength(7);
});
