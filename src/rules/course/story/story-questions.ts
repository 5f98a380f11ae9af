import type { LessonId } from '../../model/lesson-ids.ts';
import {
  BAND_SHAPES,
  BANDS,
  type Band,
  type BandShape,
  shortLevelName,
} from '../../model/levels.ts';
import type { TeamLogo } from '../../model/team.ts';
import {
  type Gloss,
  type LessonScript,
  type PicturePlaceholder,
  QA_LAYER_IDS,
  type QaLayerId,
  type ScriptAdult,
  SEQUENCE_LABEL,
  SEQUENCE_LAYER,
  type StoryLayerId,
  type StoryQuestion,
  screenOf,
  type TieredQuestions,
} from '../lesson/lesson-script.ts';

/** How a plan changes the questions after the story. */
export interface QaSettings {
  readonly layers: Readonly<Record<QaLayerId, boolean>>;
  /** The teacher's own questions. */
  readonly text: Readonly<Partial<Record<QaLayerId, string>>>;
  /** Whether the Igbo hints are shown. */
  readonly igbo: boolean;
}

/** A group of classes that gets a card of its own. */
export interface ClassChip {
  readonly band: Band;
  readonly shape: BandShape;
  readonly classes: readonly { readonly name: string; readonly logo: TeamLogo }[];
}

/** What a card asks, whoever it is for. */
export interface QuestionCardText {
  readonly layer: StoryLayerId;
  readonly kind: string;
  readonly question: string;
  readonly igbo: string | null;
  readonly answer: string | null;
  readonly moral: string | null;
}

export interface QuestionCard extends QuestionCardText, ClassChip {
  readonly id: string;
}

export interface QuestionDeck {
  readonly story_title: string;
  readonly cover: PicturePlaceholder | null;
  readonly cards: readonly QuestionCard[];
}

/** One question on the adults' sheet. */
export interface AdultQaLine {
  readonly layer: StoryLayerId;
  readonly name: string;
  readonly kind: string;
  readonly question: string;
  readonly answer: string | null;
  readonly listen_for: string | null;
  readonly igbo: string | null;
  /** The question is the teacher's own. */
  readonly edited: boolean;
}

export interface AdultQaLines {
  readonly story_title: string;
  readonly moral: string;
  readonly lines: readonly AdultQaLine[];
  readonly off: readonly string[];
  readonly sequence: AdultQaLine | null;
  readonly reminder: string;
}

export const DEFAULT_QA_SETTINGS: QaSettings = {
  layers: { LITERAL: true, INFERENCE: true, MORAL: true },
  text: {},
  igbo: true,
};

/** Which band each layer asks, and what kind of question it is. */
export const QA_LAYERS = {
  LITERAL: { band: 'B1', name: shortLevelName('B1'), kind: 'Who & What' },
  INFERENCE: { band: 'INT', name: shortLevelName('INT'), kind: 'Why & How' },
  MORAL: { band: 'ADV', name: shortLevelName('ADV'), kind: 'Moral & Life' },
} as const satisfies Record<QaLayerId, { band: Band; name: string; kind: string }>;

export const QA_REMINDER = 'Never compare children by name. Praise exactly what a child said.';
/** The four parts of the reading bookmark, shown on a moral card without an answer. */
export const QA_STRATEGIES = ['Predict', 'Question', 'Clarify', 'Summarize'] as const;

export function questionCardDeck(
  lesson: Pick<LessonScript, 'screens' | 'tiered_qa'>,
  settings: QaSettings = DEFAULT_QA_SETTINGS,
  chips: readonly ClassChip[] = [],
): QuestionDeck {
  const { tiered_qa } = lesson;
  const literal = layerCard(tiered_qa, 'LITERAL', settings);
  const cardsByBand = {
    B1: literal,
    B2: sequenceCard(tiered_qa, settings) ?? literal,
    INT: layerCard(tiered_qa, 'INFERENCE', settings),
    ADV: layerCard(tiered_qa, 'MORAL', settings),
  };
  const book = screenOf(lesson, 'P2');
  return {
    story_title: tiered_qa.story_title,
    cover: book?.big_screen_ui.story?.pages[0]?.picture ?? null,
    cards: cardsForClasses(cardsByBand, chips),
  };
}

/** One card a chip; without chips, one a band. A band's later cards are numbered: `B1-2`. */
export function cardsForClasses(
  cardsByBand: Readonly<Record<Band, QuestionCardText | null>>,
  chips: readonly ClassChip[],
): QuestionCard[] {
  const shown =
    chips.length > 0
      ? chips
      : BANDS.map((band): ClassChip => ({ band, shape: BAND_SHAPES[band], classes: [] }));
  return shown.flatMap(({ band, shape, classes }, i) => {
    const card = cardsByBand[band];
    if (!card) return [];
    const number = shown.slice(0, i + 1).filter(chip => chip.band === band).length;
    return { id: number === 1 ? band : `${band}-${number}`, band, shape, classes, ...card };
  });
}

export function sequenceTier(questions: Pick<TieredQuestions, 'tiers'>): StoryQuestion | null {
  return questions.tiers.SEQUENCE ?? null;
}

/** `akwụkwọ (book) · ụlọ (house)`; null without hints. */
export function igboHintText(hints: readonly Gloss[] | undefined): string | null {
  return hints?.length ? hints.map(({ word, ig }) => `${ig} (${word})`).join(' · ') : null;
}

/** The lesson whose story a session tells: a plan's story block may name another one. */
export function storyLessonOfPlan(
  lesson: LessonScript,
  blocks: readonly StoryBlock[],
  lessons: readonly LessonScript[],
): LessonScript {
  const block = blocks.find(({ block_type, enabled }) => enabled && block_type === 'storytelling');
  const story = block?.content?.story;
  if (!story || story === lesson.lesson_id) return lesson;
  return lessons.find(({ lesson_id }) => lesson_id === story) ?? lesson;
}

/** What `storyLessonOfPlan` reads of a plan's blocks. */
export interface StoryBlock {
  readonly block_type: string;
  readonly enabled: boolean;
  readonly content?: { readonly story?: LessonId } | null;
}

/** The question sheet of the adults, who keep the lesson's answers beside a teacher's question. */
export function adultQaLines(
  questions: TieredQuestions,
  settings: QaSettings = DEFAULT_QA_SETTINGS,
): AdultQaLines {
  const { story_title, moral, tiers } = questions;
  const sequence = sequenceTier(questions);
  const lineOf = (question: StoryQuestion, edit: string | null) => ({
    question: edit ?? question.question,
    answer: question.answer ?? null,
    listen_for: question.listen_for ?? null,
    igbo: settings.igbo ? igboHintText(question.igbo_hint) : null,
    edited: edit !== null,
  });
  return {
    story_title,
    moral,
    lines: QA_LAYER_IDS.filter(layer => settings.layers[layer]).map(layer => ({
      layer,
      name: QA_LAYERS[layer].name,
      kind: QA_LAYERS[layer].kind,
      ...lineOf(tiers[layer], editedQuestion(questions, layer, settings)),
    })),
    off: QA_LAYER_IDS.filter(layer => !settings.layers[layer]).map(layer => QA_LAYERS[layer].name),
    sequence: sequence && {
      layer: SEQUENCE_LAYER,
      name: shortLevelName('B2'),
      kind: SEQUENCE_LABEL,
      ...lineOf(sequence, null),
      answer: null,
    },
    reminder: QA_REMINDER,
  };
}

/** What the class's screen asks, which has a card only for a band with a class; all of it without classes. */
export function qaLinesForBands(qa: AdultQaLines, bands: readonly Band[]): AdultQaLines {
  if (bands.length === 0) return qa;
  const { lines, off, sequence } = qa;
  const namesAsked = (name: string) =>
    BANDS.filter(
      band => bands.includes(band) && shortLevelName(bandAsked(band, sequence !== null)) === name,
    ).map(shortLevelName);
  return {
    ...qa,
    lines: lines.flatMap(line => {
      const names = namesAsked(line.name);
      return names.length > 0 ? [{ ...line, name: names.join(' and ') }] : [];
    }),
    off: off.flatMap(namesAsked),
    sequence: bands.includes('B2') ? sequence : null,
  };
}

/** Whose question a band is asked: without one of its own F2 has that of F1. */
function bandAsked(band: Band, hasSequence: boolean): Band {
  return band === 'B2' && !hasSequence ? 'B1' : band;
}

/** What one adult has at hand for the youngest classes, without those that are `absent`. */
export function seatQaLines(
  questions: TieredQuestions,
  adult: ScriptAdult,
  absent: readonly Band[] = [],
): string[] {
  const { answer } = questions.tiers.LITERAL;
  const sequence = sequenceTier(questions);
  const asked = BANDS.find(
    band => bandAsked(band, sequence !== null) === 'B1' && !absent.includes(band),
  );
  if (adult === 'A1' && answer && asked) {
    return [`${shortLevelName(asked)} answer: ${answer}`];
  }
  if (adult === 'A2' && sequence && !absent.includes('B2')) {
    return [`${shortLevelName('B2')} · ${SEQUENCE_LABEL}: ${sequence.question}`];
  }
  return [];
}

/** The lesson's answer and hint belong to the lesson's question: a teacher's own has neither. */
function layerCard(
  questions: TieredQuestions,
  layer: QaLayerId,
  settings: QaSettings,
): QuestionCardText | null {
  if (!settings.layers[layer]) return null;
  const { question, answer, igbo_hint } = questions.tiers[layer];
  const edit = editedQuestion(questions, layer, settings);
  return {
    layer,
    kind: QA_LAYERS[layer].kind,
    question: edit ?? question,
    igbo: settings.igbo && edit === null ? igboHintText(igbo_hint) : null,
    answer: edit === null ? (answer ?? null) : null,
    moral: layer === 'MORAL' ? `Moral: ${questions.moral}` : null,
  };
}

function sequenceCard(questions: TieredQuestions, settings: QaSettings): QuestionCardText | null {
  const sequence = sequenceTier(questions);
  return (
    sequence && {
      layer: SEQUENCE_LAYER,
      kind: SEQUENCE_LABEL,
      question: sequence.question,
      igbo: settings.igbo ? igboHintText(sequence.igbo_hint) : null,
      answer: null,
      moral: null,
    }
  );
}

function editedQuestion(
  questions: TieredQuestions,
  layer: QaLayerId,
  settings: QaSettings,
): string | null {
  const own = settings.text[layer]?.trim() ?? '';
  return own === '' || own === questions.tiers[layer].question ? null : own;
}
