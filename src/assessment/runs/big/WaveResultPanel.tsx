import { bandOf } from '../../../base/levels.ts';
import { LEVEL_LABELS } from '../../../club/rules/student.ts';
import { Card } from '../../../ui/Card.tsx';
import { TermList } from '../../../ui/TermList.tsx';
import { L1_FLAG_HELP } from '../../engine/big/l1-habits.ts';
import type { WaveResult } from '../../engine/big/wave-run.ts';
import {
  comprehensionText,
  RTI_PROFILE_LABELS,
  timedResultText,
  WAVE_LABELS,
} from '../../engine/big/wave-texts.ts';
import { type Assessment, effectiveGroup } from '../../engine/placement/assessment-record.ts';
import { FORM_LABELS } from '../../engine/placement/placement-cards.ts';
import { RESPONSE_LANGS } from '../../engine/run-view/answers.ts';
import { GroupChip } from '../result/GroupChip.tsx';

export interface WaveResultPanelProps {
  record: Assessment & { wave: WaveResult };
  isDraft: boolean;
}

/** What a big assessment found out, in figures for teachers. */
export function WaveResultPanel({ record, isDraft }: WaveResultPanelProps) {
  const { wave, computed_result: result } = record;
  const { asked, correct } = wave.comprehension;
  const languages = answerLanguages(wave);
  const row = (label: string, testid: string, value: unknown) =>
    [
      label,
      <span key={testid} data-testid={testid}>
        {value as string}
      </span>,
    ] as const;
  return (
    <Card title="Summary" data-testid="wave-summary">
      <p class="muted">
        {WAVE_LABELS[wave.wave]} · {FORM_LABELS[wave.form_id]}
        {isDraft && ' · forms not reviewed yet'}
      </p>
      <TermList
        terms={[
          ['Reading level', result && <b data-testid="wave-level">{LEVEL_LABELS[result.assigned_level]}</b>],
        ]}
      />
    </Card>
  );
}
