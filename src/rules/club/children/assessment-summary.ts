/*
 * Puts a child's assessment into words as label and value rows. Helpers for the result, the tried
 * parts and the marks each return text, or something empty where there is nothing to tell, and the
 * summary drops the empty values in one place at the end. A refused assessment skips all of that
 * and gives a single row.
 */
import { countText } from '../../../base/figure-text.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { compareAssessments } from '../../assessment/placement/latest-results.ts';
import type { PlacementResult } from '../../assessment/placement/placement-result.ts';
import { bandOf, bandOfLevel, groupNameOf, levelNameOf } from '../../model/levels.ts';
import { LEVEL_LABELS, PERSONA_LABELS } from '../../model/student.ts';

export interface SummaryRow {
  label: string;
  value: string;
}

/** A child's finished assessments, newest first. */
export function assessmentHistory(assessments: readonly Assessment[]): Assessment[] {
  // filter makes a new array, so sorting in place leaves the caller's list as it was.
  return assessments
    .filter(({ status }) => status === 'COMPLETED' || status === 'ABORTED_NO_ASSENT')
    .sort(compareAssessments);
}

/** One row for each thing that was found out; what wasn't tried gives no row. */
export function assessmentSummary(assessment: Assessment): SummaryRow[] {
  // This comes first because a refused assessment can have a null result and would otherwise lose
  // its explanation.
  if (assessment.status === 'ABORTED_NO_ASSENT') {
    return [{ label: 'Result', value: 'The child did not agree to be assessed.' }];
  }
  const rows: [label: string, value: string | undefined][] = [
    ...(assessment.computed_result ? resultRows(assessment.computed_result) : []),
    ...partRows(assessment.subtasks),
    ['Marks', marksText(assessment.tag_counts)],
  ];
  // Drops undefined and the empty string alike. A score of zero survives, since "0 / 10" is a
  // non-empty text.
  return rows.flatMap(([label, value]) => (value ? [{ label, value }] : []));
}

function resultRows(result: PlacementResult): [string, string][] {
  return [
    ['Reading level', LEVEL_LABELS[result.assigned_level]],
    ['Profile', PERSONA_LABELS[result.diagnostic_persona]],
    // Only what a lead teacher changed was decided by anybody.
    [result.teacher_override_group ? 'Level' : 'Suggested level', trackText(result)],
    ['Ready to move up', result.promotion_eligible ? 'Yes' : 'No'],
  ];
}

/**
 * Names the level in force. With Fundamental 1 suggested and ODUM_B chosen it reads "Intermediate
 * — changed by lead teacher, suggested Fundamental 1".
 */
function trackText(result: PlacementResult): string {
  const suggested = levelNameOf(bandOfLevel(result.assigned_level)).full;
  const chosen = result.teacher_override_group;
  if (!chosen) return suggested;
  // A choice without a single band, such as MIXED_BC, is named after its group: "Intermediate +
  // Advanced".
  const band = bandOf(result);
  const track = band ? levelNameOf(band) : groupNameOf(chosen);
  // A child who was moved by mistake and then back has the suggested level.
  if (track.full === suggested) return suggested;
  return `${track.full} — changed by lead teacher, suggested ${suggested}`;
}

/**
 * The first three parts and the questions need only a record; paragraph and story must also be
 * marked as attempted.
 */
function partRows(subtasks: Assessment['subtasks']): [string, string | undefined][] {
  const { letter_sounds, real_words, nonwords, paragraph, story_orf, comprehension } = subtasks;
  return [
    ['Letter sounds', letter_sounds && `${letter_sounds.correct_count} / 10`],
    ['Words', real_words && `${real_words.correct_count} / 5`],
    ['Made-up words', nonwords && `${nonwords.correct_count} / 5`],
    [
      'Paragraph',
      paragraph?.attempted &&
        `${countText(paragraph.true_errors, 'error')}, ${paragraph.fluent_sentence_reading ? 'fluent' : 'not fluent'}`,
    ],
    [
      'Story',
      story_orf?.attempted &&
        `${story_orf.cwpm} correct words per minute, ${countText(story_orf.true_errors, 'error')}`,
    ],
    ['Questions', comprehension && questionsText(comprehension)],
  ];
}

function questionsText(
  score: NonNullable<Assessment['subtasks']['comprehension']>,
): string | undefined {
  const { correct_count, activated_question_count, accuracy_ratio } = score;
  // With no question asked there is no score to show, so the row goes away instead of reading "0 /
  // 0".
  if (activated_question_count === 0) return undefined;
  const percent = accuracy_ratio === null ? '' : ` (${Math.round(accuracy_ratio * 100)}%)`;
  return `${correct_count} / ${activated_question_count}${percent}`;
}

/**
 * Marks counted zero times are left out; if none remain, the empty string makes the summary drop
 * the row.
 */
function marksText(counts: Assessment['tag_counts']): string {
  return Object.entries(counts)
    .filter(([, count]) => count > 0)
    .map(([tag, count]) => `${tag} × ${count}`)
    .join(', ');
}
