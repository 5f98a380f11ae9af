/*
 * Turns a skill check into one timeline entry. The title names the kind of check and its form,
 * `lines` gives a result for each part that has one, and `more` lists what to practise. The
 * helpers return null where there is nothing to say and leave it to `recordEntry` to drop it.
 */
import { listLine } from '../../../base/figure-text.ts';
import { partResult } from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { SKILL_CHECK_PARTS, type SkillCheckPart } from '../../assessment/skill/skill-enums.ts';
import {
  MISREAD_LABELS,
  PART_LABELS,
  partStatusText,
  skillCheckFormLabel,
} from '../../assessment/skill/skill-views.ts';
import type {
  WeaknessProfile,
  WeakPhoneme,
  WeakWord,
} from '../../assessment/skill/weakness-profile.ts';
import { type RecordEntry, recordEntry, timeOnDay } from './record-entry.ts';

export function skillCheckEntry(check: SkillCheck): RecordEntry {
  const { id, assessed_on, updated_at, computed } = check;
  const name = check.purpose === 'MOVE_UP_CHECK' ? '30-second made-up word check' : 'Skill check';
  const stopped = check.status === 'ABANDONED' ? ' · stopped' : '';
  // Without computed results this is false, so the check gets neither the alert line nor the alert
  // tone.
  const isAlert = computed?.memorisation_alert === true;
  // No date is passed: `recordEntry` takes it from `at`, which begins with the assessed day
  // whether or not a time follows.
  return recordEntry({
    key: `diag:${id}`,
    kind: 'SKILL_CHECK',
    at: timeOnDay(updated_at, assessed_on),
    title: `${name} · ${skillCheckFormLabel(check.form_id)}${stopped}`,
    lines: [
      isAlert && 'Possible memorisation alert',
      ...SKILL_CHECK_PARTS.map(part => partLine(check, part)),
    ],
    more: computed ? practiceLines(computed.weakness_profile) : [],
    tone: isAlert ? 'alert' : 'plain',
    link: { path: '/student/assess', query: { id: check.student_id, diag: id } },
  });
}

function partLine(check: SkillCheck, part: SkillCheckPart): string | null {
  const result = partResult(check.subtests, part);
  // A part without a result gives no line.
  if (!result) return null;
  // Compared with undefined and not tested for truth, so that a score of 0 still shows as
  // `(made-up words 0%)`.
  const hasMadeUp = part === 'subtest3_blend' && result.nonword_pct !== undefined;
  const madeUp = hasMadeUp ? ` (made-up words ${result.nonword_pct}%)` : '';
  return `${PART_LABELS[part]}: ${partStatusText(result.status)}${madeUp}`;
}

function practiceLines(weak: WeaknessProfile): (string | null)[] {
  // `replaceAll` matters for names of three words or more: `a_b_c` becomes `a b c`.
  const rules = weak.weak_grammar.map(({ rule }) => rule.replaceAll('_', ' '));
  return [
    listLine('Letters to practise', weak.weak_letters),
    listLine('Sounds to practise', weak.weak_phonemes.map(soundText)),
    listLine('Words', weak.weak_words.decodable.map(wordText)),
    listLine('Made-up words', weak.weak_words.nonwords.map(wordText)),
    listLine('Tricky words', weak.weak_words.tricky.map(wordText)),
    listLine('Grammar', rules),
  ];
}

function soundText({ phoneme, error_type }: WeakPhoneme): string {
  // The misread label is added just where the kind of error is known; otherwise the sound stands
  // alone.
  return error_type ? `${phoneme} (${MISREAD_LABELS[error_type]})` : phoneme;
}

function wordText({ word, read_as }: WeakWord): string {
  // `ship` read as `sip` gives `ship (read “sip”)`; with nothing noted, the word stands alone.
  return read_as ? `${word} (read “${read_as}”)` : word;
}
