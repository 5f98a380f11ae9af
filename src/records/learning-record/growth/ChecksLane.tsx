/*
 * Draws the lane of skill checks, with a named rule across for each part and a column of marks for
 * each check. The horizontal places come from the scale that GrowthChart shares among its lanes,
 * the vertical ones from heightOf. A whole column is one link that opens its check.
 */
import { shortDay } from '../../../base/dates.ts';
import { PREFILL_PART_LABELS } from '../../../rules/assessment/notes/tag-suggestions.ts';
import { SUBTESTS } from '../../../rules/assessment/skill/skill-enums.ts';
import { skillCheckFormLabel } from '../../../rules/assessment/skill/skill-views.ts';
import { GUTTER, labelsWithRoom } from '../../../rules/records/growth/chart-scale.ts';
import { orYet } from '../../../rules/records/growth/growth-texts.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { SkillMark } from './ChartMarks.tsx';
import styles from './GrowthChart.module.css';
import { Lane, type LaneProps, RowName } from './Lane.tsx';

const HEIGHT = 132;
const TARGET_WIDTH = 28;
const LABEL_WIDTH = 42;

/**
 * Row 0 lies at 29, under the form label at 13, and row 5 at 29 + 90 = 119, inside the height of
 * 132. A further part would need a taller lane.
 */
const heightOf = (row: number) => 29 + 18 * row;

/** Each skill check as a column of its six parts. */
export function ChecksLane({ childId, ...props }: LaneProps & { childId: string }) {
  const { chart, scale } = props;
  // The rules stop at today, not at the right edge of the drawing.
  const today = scale.at(chart.axis.today_x);
  const places = chart.checks.map(({ x }) => scale.at(x));
  // One flag for each check, in the same order as places. A column without room loses its label
  // but keeps its link, whose spoken name gives the date.
  const hasLabel = labelsWithRoom(places, LABEL_WIDTH);
  // Marks are set by their position in skills and row names by their position in SUBTESTS, so both
  // lists must keep the same order or a mark lands on the wrong part.
  return (
    <Lane
      {...props}
      id="checks"
      title="Skill checks"
      height={HEIGHT}
      empty={chart.empty.checks && { text: `No skill check${orYet(chart)}`, y: 75 }}
      hasLinks={!chart.empty.checks && session.can('assessment.run')}
    >
      {SUBTESTS.map((subtest, row) => (
        <g key={subtest}>
          <path d={`M${GUTTER} ${heightOf(row)}H${today}`} class={styles.rule} />
          <RowName y={heightOf(row)}>{PREFILL_PART_LABELS[subtest]}</RowName>
        </g>
      ))}
      {chart.checks.map(({ diagnostic_id, date, form, alien_only, skills }, i) => {
        // places was mapped from the same checks, so an entry exists for every i.
        const x = places[i]!;
        return (
          <Link
            key={diagnostic_id}
            href={href('/student/assess', { id: childId, diag: diagnostic_id })}
            aria-label={`Open the skill check of ${shortDay(date)}`}
            data-testid="growth-check"
          >
            <g class={styles.check}>
              <rect x={x - TARGET_WIDTH / 2} width={TARGET_WIDTH} height={HEIGHT} rx={6} />
              {hasLabel[i] && (
                <text x={x} y={13} text-anchor="middle">
                  {alien_only ? '30 s' : skillCheckFormLabel(form)}
                </text>
              )}
              {skills.map(({ id, status }, row) => (
                <SkillMark key={id} x={x} y={heightOf(row)} status={status} />
              ))}
            </g>
          </Link>
        );
      })}
    </Lane>
  );
}
