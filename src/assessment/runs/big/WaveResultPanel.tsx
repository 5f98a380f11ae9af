/*
 * Turns a finished or previewed big assessment into a summary of labelled rows. The rows are
 * gathered first, with the placement rows in front and the note at the end where there is one, and
 * then drawn in one list. The panel calculates no scores: it takes them from the record and the
 * wave result and puts them into words. It serves both as the preview before saving and as the
 * page of a stored result.
 */
import type { ComponentChildren } from 'preact';
import { heldWaveLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import { L1_FLAG_HELP } from '../../../rules/assessment/big/l1-habits.ts';
import type { WaveComprehension, WaveResult } from '../../../rules/assessment/big/wave-state.ts';
import {
  comprehensionText,
  RTI_PROFILE_LABELS,
  timedResultText,
} from '../../../rules/assessment/big/wave-texts.ts';
import {
  type Assessment,
  effectiveGroup,
} from '../../../rules/assessment/placement/assessment-record.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import { RESPONSE_LANGS } from '../../../rules/assessment/run-view/answers.ts';
import { bandOf, bandOfGroup } from '../../../rules/model/levels.ts';
import { LEVEL_LABELS, type Student } from '../../../rules/model/student.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { TermList } from '../../../ui/layout/TermList.tsx';
import { GroupChip } from '../../../ui/teams/GroupChip.tsx';

interface WaveResultPanelProps {
  record: Assessment;
  wave: WaveResult;
  child: Student;
  isDraft: boolean;
}

/**
 * The test id goes on the element around the value, so a test can find a value without relying on
 * its label.
 */
type Row = readonly [label: string, testid: string, value: ComponentChildren];

/** What a big assessment found out, for teachers only. */
export function WaveResultPanel(props: WaveResultPanelProps) {
  const { record, wave, child, isDraft } = props;
  const result = record.computed_result;
  // Only a child without a level takes that of the result.
  const { current_group: group } = child;
  // Bands are compared, not exact levels. An L3 result for a child in ODUM_B gives “Level”, for
  // one in UGO_A1 “Suggested level”. Without a result the answer does not matter, as the placement
  // rows are left out.
  const hasLevel = group === null || (result && bandOf(result) === bandOfGroup(group));
  const placement: Row[] = result
    ? [
        ['Reading level', 'wave-level', <b key="level">{LEVEL_LABELS[result.assigned_level]}</b>],
        [
          hasLevel ? 'Level' : 'Suggested level',
          'wave-team',
          <GroupChip key="team" group={effectiveGroup(record)} band={bandOf(result)} />,
        ],
      ]
    : [];
  // The order here is the order on screen. An empty note adds no row, whereas having no habits
  // still gives one that says so.
  const rows: Row[] = [
    ...placement,
    ['Letter sounds / min', 'wave-clspm', timedResultText(wave.letter)],
    ['Made-up words / min', 'wave-cnwpm', timedResultText(wave.nonword)],
    ['Passage words / min', 'wave-cwpm', timedResultText(wave.orf)],
    ['Questions', 'wave-comp', questionsText(wave.comprehension)],
    ['Reader profile', 'wave-rti', RTI_PROFILE_LABELS[wave.rti_profile]],
    ['Igbo sound habits', 'wave-flags', habitsText(wave)],
    ...(wave.note ? [['Note', 'wave-note', wave.note] as const] : []),
  ];
  return (
    <Card title="Summary" data-testid="wave-summary">
      <p class="muted">
        {heldWaveLabel({ ...record, wave })} · {FORM_LABELS[wave.form_id]}
        {isDraft && ' · forms not reviewed yet'}
      </p>
      <TermList
        terms={rows.map(([label, testid, value]) => [
          label,
          <span key={testid} data-testid={testid}>
            {value}
          </span>,
        ])}
      />
    </Card>
  );
}

/** `4 of 5 (80%) · answered in English · Igbo` */
function questionsText({ asked, correct, items }: WaveComprehension): string {
  // Goes through the questions in their order. One that was not asked adds nothing, nor does one
  // whose language is missing from `RESPONSE_LANGS`; so three questions with languages noted for
  // two of them give two labels.
  const languages = items.flatMap(item =>
    item.asked ? RESPONSE_LANGS.filter(({ value }) => value === item.response_lang) : [],
  );
  const score = comprehensionText(asked, correct);
  // Without this the text would end in “answered in” with nothing after it.
  if (languages.length === 0) return score;
  return `${score} · answered in ${languages.map(({ label }) => label).join(' · ')}`;
}

/**
 * Says in words that nothing was ticked, so that an empty list is not taken for a missing value.
 */
function habitsText({ l1_flags }: WaveResult): string {
  if (l1_flags.length === 0) return 'None ticked';
  return l1_flags.map(flag => `${flag} ${L1_FLAG_HELP[flag].name}`).join(', ');
}
