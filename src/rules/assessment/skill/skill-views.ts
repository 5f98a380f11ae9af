/*
 * Turns the stored state of a skill check into what adults read: labels, a short summary per part,
 * an overview with a row per subtest, the wrong items, and the questions that may be asked.
 * Nothing here scores or changes a check; results are looked up with partResult and put into
 * words. The overview goes from subtests to parts to results, through halfOf, partState and
 * partResultSummary. Items are found by their index, so the lists taken from the form must have
 * the same order as the responses.
 */
import { TRACK_NAMES, type Track } from '../../model/tracks.ts';
import { type Misread, misreadOn } from './misreads.ts';
import { partItems } from './part-items.ts';
import {
  type PartStatus,
  partResult,
  type SkillCheckPartResult,
  worstStatus,
  wrongIndexes,
} from './part-results.ts';
import { passageWords, sentenceEnds } from './passage-text.ts';
import { allowedSubtests, plannedParts } from './planned-parts.ts';
import type { SkillCheck } from './skill-check.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import {
  type MisreadErrorType,
  SKILL_CHECK_PARTS,
  type SkillCheckFormId,
  type SkillCheckPart,
  type Subtest,
  subtestOfPart,
} from './skill-enums.ts';
import { answersByKind } from './skill-scoring.ts';

export const PART_LABELS: Readonly<Record<SkillCheckPart, string>> = {
  subtest1_letters: '1. Letters',
  subtest2_sounds: '2. Sounds',
  subtest3_blend: '3. Blend',
  '4A': '4A Words',
  '4B': '4B Passage',
  subtest5_understand: '5. Understand',
  subtest6_grammar: '6. Grammar',
};

/**
 * Kept apart from PART_LABELS because reading is one subtest with two parts. The other titles are
 * taken over, so a renamed part changes in both places.
 */
export const SUBTEST_TITLES: Readonly<Record<Subtest, string>> = {
  subtest1_letters: PART_LABELS.subtest1_letters,
  subtest2_sounds: PART_LABELS.subtest2_sounds,
  subtest3_blend: PART_LABELS.subtest3_blend,
  subtest4_read: '4A Words | 4B Para',
  subtest5_understand: PART_LABELS.subtest5_understand,
  subtest6_grammar: PART_LABELS.subtest6_grammar,
};

export const PART_STATUS_LABELS: Readonly<Record<PartStatus, string>> = {
  MASTERED: 'Mastered',
  DEVELOPING: 'Developing',
  GAP: 'Gap',
};

/**
 * Null stands here for a finished part with too few answers. A half also has a null status when it
 * has no result at all, so check its state before showing this text.
 */
export function partStatusText(status: PartStatus | null): string {
  return status ? PART_STATUS_LABELS[status] : 'Too few questions asked';
}

export const MISREAD_LABELS: Readonly<Record<MisreadErrorType, string>> = {
  UH_ADDED: 'Added -uh',
  TH_TO_T_D: 'th → t/d',
  V_TO_F_B: 'v → f/b',
  NG_EXTRA: 'Extra sound after ng',
  CODA_VOWEL: 'Vowel added at the end',
};

export type PartState = 'DONE' | 'IN_PROGRESS' | 'TODO' | 'NOT_PLANNED';

export const PART_STATE_LABELS: Readonly<Record<Exclude<PartState, 'DONE'>, string>> = {
  NOT_PLANNED: 'Not planned',
  TODO: 'Not started',
  IN_PROGRESS: 'In progress',
};

export function skillCheckFormLabel(form_id: SkillCheckFormId): string {
  return `Form ${form_id}`;
}

export function trackName(track: Track): string {
  return TRACK_NAMES[track];
}

export function partState(check: SkillCheck, part: SkillCheckPart): PartState {
  if (partResult(check.subtests, part)) return 'DONE';
  if (!plannedParts(check.planned_subtests).includes(part)) return 'NOT_PLANNED';
  return check.run?.works[part]?.begun ? 'IN_PROGRESS' : 'TODO';
}

/** A finished part in a few words: "24/min", "80% made-up". */
export function partResultSummary(
  form: SkillCheckForm,
  part: SkillCheckPart,
  result: SkillCheckPartResult,
): string {
  const { score, responses } = result;
  // Comes before the switch so that the figures of a part that was stopped early, which may look
  // good, are not shown.
  if (result.early_stop) return 'Stopped early';
  switch (part) {
    case 'subtest1_letters':
      return `${score}/min`;
    case 'subtest2_sounds': {
      // Only the first three sounds are named, to keep the line short, so the list may be
      // incomplete.
      const wrong = wrongIndexes(result)
        .slice(0, 3)
        .map(index => form.sounds.items[index]?.grapheme);
      return wrong.length === 0 ? `${score}/min` : `${score}/min (${wrong.join(', ')})`;
    }
    case 'subtest3_blend':
      return `${result.nonword_pct ?? 0}% made-up${result.variant === 'NONWORDS_30S' ? ' · 30 s' : ''}`;
    case '4A':
    case 'subtest6_grammar':
      // The whole is all items, including those without an answer.
      return `${score}/${responses.length}`;
    case '4B':
      return `${result.wcpm} wcpm · ${result.accuracy_pct}%`;
    case 'subtest5_understand': {
      const { literal, inferential } = answersByKind(responses);
      // The whole is the questions asked, not all five: with 3 right, 1 wrong and one not asked it
      // reads 3/4. The retelling is in neither number.
      const asked = literal.asked + inferential.asked;
      return `${score}/${asked}${result.used_igbo_bridge ? ' (Igbo OK)' : ''}`;
    }
  }
}

export interface SkillCheckRow {
  id: Subtest;
  label: string;
  planned: boolean;
  /** 4A and 4B for reading, else one. */
  halves: SkillCheckHalf[];
  status: PartStatus | null;
  gap: boolean;
}

export interface SkillCheckHalf {
  part: SkillCheckPart;
  state: PartState;
  status: PartStatus | null;
  summary: string;
}

/** How a check stands, with a row for every subtest that the child may take. */
export function skillCheckOverview(
  form: SkillCheckForm,
  check: SkillCheck,
  track: Track,
): SkillCheckRow[] {
  // The rows follow what the track and purpose allow, not what was planned, so an allowed subtest
  // outside the plan still gets a row with `planned` false. Calling plannedParts with a single id
  // lists the parts of that subtest.
  return allowedSubtests(track, check.purpose).map(id => {
    const halves = plannedParts([id]).map(part => halfOf(form, check, part));
    // The row is as bad as its worst half, so a GAP in either half of reading marks the whole row.
    const status = worstStatus(halves);
    return {
      id,
      label: SUBTEST_TITLES[id],
      planned: check.planned_subtests.includes(id),
      halves,
      status,
      gap: status === 'GAP',
    };
  });
}

function halfOf(form: SkillCheckForm, check: SkillCheck, part: SkillCheckPart): SkillCheckHalf {
  const state = partState(check, part);
  const result = partResult(check.subtests, part);
  // The cast holds because partState gives DONE exactly when partResult finds a result, and that
  // case takes the other branch. Changing the test in one place means changing it in the other.
  const summary = result
    ? partResultSummary(form, part, result)
    : PART_STATE_LABELS[state as Exclude<PartState, 'DONE'>];
  return { part, state, status: result?.status ?? null, summary };
}

export interface WrongItem {
  subtest: Subtest;
  part: SkillCheckPart;
  item_index: number;
  text: string;
  misread: Misread | null;
}

/** The items that can take a note on what the child said. */
export function wrongItems(form: SkillCheckForm, check: SkillCheck): WrongItem[] {
  // subtest5_understand is left out because its answers are not words that were read aloud from an
  // item. The type of `part` also narrows, which partItems may rely on.
  return SKILL_CHECK_PARTS.filter(part => part !== 'subtest5_understand').flatMap(part => {
    // Grammar takes the sentence that the child was shown. For the other parts the purpose
    // matters: before a move-up, index 0 of subtest3_blend is a made-up word, otherwise a real
    // one, and the wrong list would put the wrong text beside a mistake.
    const texts =
      part === 'subtest6_grammar'
        ? form.grammar.items.map(({ show }) => show)
        : partItems(form, part, check.purpose).map(({ text }) => text);
    return wrongIndexes(partResult(check.subtests, part)).map(item_index => ({
      subtest: subtestOfPart(part),
      part,
      item_index,
      text: texts[item_index] ?? '',
      misread: misreadOn(check.misreads, part, item_index),
    }));
  });
}

/**
 * The questions that a child can answer from what it read itself. When it read nothing or stopped
 * early, the adult reads the passage out and asks them all.
 */
export function askableQuestions(
  { passage, understand }: SkillCheckForm,
  { subtests }: Pick<SkillCheck, 'subtests'>,
): number[] {
  const reading = partResult(subtests, '4B');
  const all = [...understand.questions.keys()];
  if (!reading || reading.early_stop) return all;
  // The last marked word shows how far the child came, whether it was read right or wrong.
  const lastRead = reading.responses.findLastIndex(response => response !== null);
  const ends = sentenceEnds(passageWords(passage.text));
  // `ends` holds the index of the last word of each sentence. A question counts only if its whole
  // answer sentence was read: if that ends at index 14, reading up to 14 is enough and up to 13 is
  // not.
  return all.filter(index => ends[understand.questions[index]!.answer_sentence]! <= lastRead);
}
