/*
 * Turns a finished record into a list of terms to hold against the paper before saving. The
 * general summary comes first, then the lines of the wave, then the note. Small helpers turn timed
 * results and question counts into text, with their own wording for parts that were skipped,
 * stopped or not asked.
 */
import type { TimedResult } from '../../../../rules/assessment/big/timed-results.ts';
import { WAVE_CARD_KIND_LABELS } from '../../../../rules/assessment/big/wave-cards.ts';
import type { WaveComprehension } from '../../../../rules/assessment/big/wave-state.ts';
import type { Assessment } from '../../../../rules/assessment/placement/assessment-record.ts';
import { assessmentSummary } from '../../../../rules/club/children/assessment-summary.ts';
import type { ReadingLevel } from '../../../../rules/model/club-constants.ts';
import { TermList } from '../../../../ui/layout/TermList.tsx';

/**
 * Typed over every `ReadingLevel`, so a new level needs its wording here before the code compiles.
 */
const PROFILES: Readonly<Record<ReadingLevel, string>> = {
  NONREADER: 'Non-reader',
  BEGINNER: 'Beginner',
  INSTRUCTIONAL: 'Instructional',
  FLUENT: 'Fluent',
  NEXT_LEVEL_READY: 'Ready for the next level',
};

/** What the sheet gives, in the words of the paper. */
export function WavePreview({ record }: { record: Assessment }) {
  const { wave } = record;
  // A record without a wave part has nothing to show here, not even the general summary.
  if (!wave) return null;
  // The middle entry is a test id, put on a span around the value so that each line can be found
  // by itself. An empty list of tags reads `None`, not a blank.
  const rows: [label: string, testid: string, value: string][] = [
    [WAVE_CARD_KIND_LABELS.LETTER_GRID, 'wave-paper-letter', timedText(wave.letter)],
    [WAVE_CARD_KIND_LABELS.NONWORD_GRID, 'wave-paper-nonword', timedText(wave.nonword)],
    [WAVE_CARD_KIND_LABELS.PASSAGE, 'wave-paper-orf', timedText(wave.orf)],
    ['Questions', 'wave-paper-comp', questionsText(wave.comprehension)],
    ['Reader profile', 'wave-paper-profile', PROFILES[wave.rti_profile]],
    ['Tags', 'wave-paper-tags', wave.l1_flags.join(', ') || 'None'],
  ];
  return (
    <TermList
      data-testid="wave-paper-preview"
      terms={[
        ...assessmentSummary(record).map(({ label, value }) => [label, value] as const),
        ...rows.map(
          ([label, testid, value]) =>
            [
              label,
              <span key={testid} data-testid={testid}>
                {value}
              </span>,
            ] as const,
        ),
        ['Note', wave.note || null],
      ]}
    />
  );
}

/**
 * With 22 right in 60 seconds and 23 as the last item, the text is `22 per minute (22 right in 60
 * s, last item 23)`.
 */
function timedText(result: TimedResult): string {
  const { skipped_by_rule, early_stop, elapsed_sec, rate_per_min } = result;
  // Must come first: a skipped part was not read, so a rate or a time would mislead.
  if (skipped_by_rule) return 'Skipped (L0 / L1)';
  // An early stop always reads as 0 per minute, but still names the time.
  if (early_stop) return `0 per minute (stopped early, ${elapsed_sec} s)`;
  const { correct_count, last_item_index } = result;
  return `${rate_per_min} per minute (${correct_count} right in ${elapsed_sec} s, last item ${last_item_index})`;
}

/**
 * With no questions asked it avoids `0 of 0 right`, which would look like a score. Three asked and
 * two correct gives `2 of 3 right`.
 */
function questionsText({ asked, correct }: WaveComprehension): string {
  return asked === 0 ? 'None asked' : `${correct} of ${asked} right`;
}
