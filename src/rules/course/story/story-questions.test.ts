/*
 * Checks how a lesson's tiered questions become cards for the children and a sheet for the adults,
 * and how a teacher's settings change both. Two lessons carry most cases: one without a question
 * for F2, where that band shares the question of F1, and one with a `SEQUENCE` question of its
 * own. The last tests cover a plan that borrows another lesson's story and the steps of an adult
 * through the finished cards.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { aClass } from '../../../testing/club/club.ts';
import { aLesson } from '../../../testing/course/lessons.ts';
import { QA_VIEW_START, type QaAction, stepQaView } from '../board/question-view.ts';
import type { TieredQuestions } from '../lesson/lesson-script.ts';
import {
  adultQaLines,
  type ClassChip,
  DEFAULT_QA_SETTINGS,
  qaLinesForBands,
  questionCardDeck,
  seatQaLines,
  storyLessonOfPlan,
} from './story-questions.ts';

const BAG = [{ word: 'bag', ig: 'akpa' }];
/**
 * Only the literal question is given a known hint here; its answer and the other tiers are those
 * of the sample lesson, so a change there moves the expected texts below.
 */
const QUESTIONS: TieredQuestions = {
  ...SAMPLE_LESSON.tiered_qa,
  tiers: {
    ...SAMPLE_LESSON.tiered_qa.tiers,
    LITERAL: { ...SAMPLE_LESSON.tiered_qa.tiers.LITERAL, igbo_hint: BAG },
  },
};
const LESSON = aLesson({ tiered_qa: QUESTIONS });
const WITH_SEQUENCE = aLesson({
  tiered_qa: {
    ...QUESTIONS,
    tiers: {
      ...QUESTIONS.tiers,
      SEQUENCE: { question: 'What did Obi do first?', listen_for: 'He picked up the book.' },
    },
  },
});

test('F2 is asked what happened, or the question of F1 when the lesson has no such question', () => {
  const cards = (lesson: typeof LESSON) =>
    questionCardDeck(lesson).cards.map(({ id, kind, answer, igbo }) => [id, kind, answer, igbo]);
  const first = ['Who & What', 'Her little book', 'akpa (bag)'];
  expect(cards(LESSON).slice(0, 2)).toEqual([
    ['B1', ...first],
    ['B2', ...first],
  ]);
  // The card drops `listen_for` and has no answer: what to listen for is meant for the adults'
  // sheet, not for the children's screen.
  expect(cards(WITH_SEQUENCE)[1]).toEqual(['B2', 'What Happened', null, null]);
  expect(questionCardDeck(LESSON).cards.at(-1)?.moral).toBe('Moral: Helping a friend');
});

test('a teacher’s question hides the lesson’s answer and hint from the children, not the adults', () => {
  const own = { ...DEFAULT_QA_SETTINGS, text: { LITERAL: ' Who ran? ' } };
  const [card] = questionCardDeck(LESSON, own).cards;
  expect(card).toMatchObject({ question: 'Who ran?', answer: null, igbo: null });
  // The adults' sheet keeps the lesson's answer and hint beside the new question, and `edited`
  // tells that the two no longer belong together.
  expect(adultQaLines(QUESTIONS, own).lines[0]).toMatchObject({
    question: 'Who ran?',
    answer: 'Her little book',
    igbo: 'akpa (bag)',
    edited: true,
  });

  // The text is trimmed before it is compared. With only a space added it equals the lesson's
  // question, counts as no edit, and the answer and hint stay on the card.
  const same = {
    ...DEFAULT_QA_SETTINGS,
    text: { LITERAL: `${QUESTIONS.tiers.LITERAL.question} ` },
  };
  expect(questionCardDeck(LESSON, same)).toEqual(questionCardDeck(LESSON));
});

test('every class with a card of its own has its place, and a switched-off question has none', () => {
  const chip = (band: ClassChip['band'], name: string): ClassChip => ({
    band,
    shape: 'CIRCLE',
    classes: [{ name, logo: aClass().logo }],
  });
  const chips = [chip('B1', 'Sunrise'), chip('INT', 'River'), chip('B1', 'Palm')];
  // Cards follow the order of the chips, not of the bands. Palm is the second B1 chip and becomes
  // `B1-2`; B2 and ADV have no chip and so no card.
  expect(questionCardDeck(LESSON, undefined, chips).cards.map(({ id }) => id)).toEqual([
    'B1',
    'INT',
    'B1-2',
  ]);
  const settings = {
    ...DEFAULT_QA_SETTINGS,
    layers: { LITERAL: false, INFERENCE: true, MORAL: true },
  };
  // B2 falls back to the literal card, which is switched off, so one setting takes away two cards.
  // The adults' list still names F1 alone, because it goes by layer.
  expect(questionCardDeck(LESSON, settings).cards.map(({ id }) => id)).toEqual(['INT', 'ADV']);
  expect(adultQaLines(QUESTIONS, settings).off).toEqual(['F1']);
});

test('the adults of the youngest classes have the answer and the question at hand', () => {
  expect(seatQaLines(WITH_SEQUENCE.tiered_qa, 'A1')).toEqual(['F1 answer: Her little book']);
  expect(seatQaLines(WITH_SEQUENCE.tiered_qa, 'A2')).toEqual([
    'F2 · What Happened: What did Obi do first?',
  ]);
  expect(seatQaLines(QUESTIONS, 'A2')).toEqual([]);
  // With a sequence question F2 no longer shares the question of F1, so once B1 is absent nobody
  // is left who needs this answer.
  expect(seatQaLines(WITH_SEQUENCE.tiered_qa, 'A1', ['B1'])).toEqual([]);
  expect(seatQaLines(WITH_SEQUENCE.tiered_qa, 'A2', ['B2'])).toEqual([]);
  // Without a sequence question B2 is asked the literal one, so the answer stays at hand under the
  // name F2.
  expect(seatQaLines(QUESTIONS, 'A1', ['B1'])).toEqual(['F2 answer: Her little book']);
});

test('a story without a question for F2 asks it that of F1, under its name', () => {
  const qa = adultQaLines(QUESTIONS);
  const namesFor = (...bands: ClassChip['band'][]) =>
    qaLinesForBands(qa, bands).lines.map(({ name }) => name);
  expect(namesFor('B1', 'B2', 'INT')).toEqual(['F1 and F2', 'INT']);
  expect(namesFor('B2')).toEqual(['F2']);
  expect(namesFor('B1')).toEqual(['F1']);
  const layers = { LITERAL: false, INFERENCE: true, MORAL: true };
  const without = adultQaLines(QUESTIONS, { ...DEFAULT_QA_SETTINGS, layers });
  // Switched-off names are mapped to the bands present just as the lines are: F1 is off, B2 would
  // have been asked its question, so F2 is listed.
  expect(qaLinesForBands(without, ['B2', 'INT']).off).toEqual(['F2']);
});

test('a plan may tell the story of another lesson', () => {
  const lessons = [LESSON, aLesson({ lesson_id: 'L05' })];
  const block = { block_type: 'storytelling', enabled: true, content: { story: 'L05' as const } };
  expect(storyLessonOfPlan(LESSON, [block], lessons).lesson_id).toBe('L05');
  expect(storyLessonOfPlan(LESSON, [{ ...block, enabled: false }], lessons)).toBe(LESSON);
  // A plan may name a lesson that is not in the list; the session then keeps its own story.
  expect(storyLessonOfPlan(LESSON, [block], [])).toBe(LESSON);
});

test('an adult walks through the cards and opens those of one band by its key', () => {
  const { cards } = questionCardDeck(LESSON);
  // The view is carried from one action to the next, so each expected spot depends on all the
  // actions before it.
  const spotsAfter = (...actions: QaAction[]) => {
    let view = QA_VIEW_START;
    return actions.map(action => {
      view = stepQaView(view, action, cards);
      return view.spot;
    });
  };
  const step = (delta: number): QaAction => ({ kind: 'STEP', delta });
  // A step back from the start stays at null, and a step back from the first card returns there.
  expect(spotsAfter(step(-1), step(1), step(1), step(-1), step(-1))).toEqual([
    null,
    'B1',
    'B2',
    'B1',
    null,
  ]);
  expect(spotsAfter({ kind: 'SPOT', id: 'ADV' }, step(1))).toEqual(['ADV', 'ADV']);
  // The same band key pressed again closes the card, as B1 has only one here.
  expect(spotsAfter({ kind: 'BAND', band: 'B1' }, { kind: 'BAND', band: 'B1' })).toEqual([
    'B1',
    null,
  ]);
  const noAnswers = cards.map(card => ({ ...card, answer: null }));
  // With no answer on any card the action changes nothing and returns the same view object.
  expect(stepQaView(QA_VIEW_START, { kind: 'ANSWER' }, noAnswers)).toBe(QA_VIEW_START);
});
