/*
 * Filters the children by level and activity, builds a sound matrix for those left, and shows it
 * as a table on a wide screen or as a short list on a narrow one. The filter picks are signals
 * held under the page's name; changing level or activity rebuilds the matrix, while the sort order
 * goes straight to the table. The export takes the same matrix and children as the table, so the
 * file follows the filters too.
 */
import { signal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import {
  needsWorkSounds,
  type SoundMatrix,
  type SoundRowOrder,
} from '../../../rules/assessment/sounds/sound-matrix.ts';
import { enrollmentOf } from '../../../rules/model/enrollment.ts';
import { fullLevelName } from '../../../rules/model/levels.ts';
import type { Student } from '../../../rules/model/student.ts';
import { CLUB_TIERS, type ClubTier, tierOf } from '../../../rules/model/tiers.ts';
import { picksOfPage } from '../../../shell/frame/page-arrival.ts';
import { session } from '../../../shell/session/session.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { SelectField, type SelectOption } from '../../../ui/fields/SelectField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { EmptyState } from '../../../ui/status/EmptyState.tsx';
import styles from './SoundResults.module.css';
import { SoundsExport } from './SoundsExport.tsx';
import { SoundsTable } from './SoundsTable.tsx';

/**
 * 'ALL' is a value of its own, so that "no level filter" is an ordinary option of the select.
 */
type Level = ClubTier | 'ALL';

const LEVELS: SelectOption<Level>[] = [
  { value: 'ALL', label: 'All levels' },
  ...CLUB_TIERS.map(tier => ({ value: tier, label: fullLevelName(tier) })),
];
const ORDERS: SelectOption<SoundRowOrder>[] = [
  { value: 'JOLLY', label: 'Jolly order' },
  { value: 'NEEDS_WORK', label: 'Most “Needs work” first' },
];

/**
 * With the usual 16px default font size, 48rem is 768px: a 1280px window gets the table, a 360px
 * one the list.
 */
const roomForTable = matchMedia('(min-width: 48rem)');
/**
 * Kept at module level, so one listener serves every mount and needs no clean-up. Components that
 * read the signal draw again when the window crosses the limit.
 */
const isWide = signal(roomForTable.matches);
roomForTable.addEventListener('change', () => {
  isWide.value = roomForTable.matches;
});

interface Props {
  /** In list order. */
  everyone: readonly Student[];
  /**
   * Must be the same function from render to render: it is a dependency of the memo below, and a
   * new one each time would rebuild the matrix each time.
   */
  matrixOf: (studentIds: readonly string[]) => SoundMatrix;
  firstLevel: Level;
  /**
   * Null counts as the first cycle in the empty message: null or 1 gives "No sound results yet.",
   * 2 gives "No sound results in these 24 weeks yet."
   */
  cycleNo: number | null;
}

/** The filters, and all that follows them. */
export function SoundResults(props: Props) {
  const { everyone, matrixOf, firstLevel, cycleNo } = props;
  // The callback supplies the starting values. Because the dependency list is empty, a
  // `firstLevel` that changes while the page is mounted does not overwrite what the user has
  // picked.
  const { level, order, activeOnly } = useMemo(
    () =>
      picksOfPage('sounds', () => ({
        level: signal(firstLevel),
        order: signal<SoundRowOrder>('JOLLY'),
        activeOnly: signal(true),
      })),
    [],
  );
  // Children and matrix come out of one memo so that they describe the same selection. `order` is
  // not a dependency, as sorting changes neither.
  const { shown, matrix } = useMemo(() => {
    // Both filters must pass. A paused B1 child is dropped while "Active children only" is ticked,
    // and shows under B1 or "All levels" once it is not.
    const shown = everyone
      .filter(child => !activeOnly.value || enrollmentOf(child) === 'ACTIVE')
      .filter(child => level.value === 'ALL' || tierOf(child) === level.value);
    return { shown, matrix: matrixOf(shown.map(child => child.student_id)) };
  }, [everyone, matrixOf, level.value, activeOnly.value]);

  return (
    <>
      <div class={styles.filters} data-testid="sounds-filters">
        <SelectField
          beside
          label="Level"
          value={level.value}
          options={LEVELS}
          data-testid="sounds-tier"
          onValue={next => {
            level.value = next;
          }}
        />
        {isWide.value && (
          <SelectField
            beside
            label="Sort sounds"
            value={order.value}
            options={ORDERS}
            data-testid="sounds-sort"
            onValue={next => {
              order.value = next;
            }}
          />
        )}
        <CheckboxField
          label="Active children only"
          checked={activeOnly.value}
          data-testid="sounds-active-only"
          onValue={next => {
            activeOnly.value = next;
          }}
        />
      </div>
      {!matrix.hasEvidence ? (
        <EmptyState
          icon="sound"
          title={`No sound results ${(cycleNo ?? 1) > 1 ? 'in these 24 weeks ' : ''}yet.`}
          data-testid="sounds-none"
        >
          Results come from class quizzes, Placement, Skill checks and big assessments.
        </EmptyState>
      ) : isWide.value ? (
        <SoundsTable matrix={matrix} shown={shown} order={order.value} />
      ) : (
        <PhoneList matrix={matrix} />
      )}
      {matrix.hasEvidence && session.can('export.csv') && (
        <SoundsExport matrix={matrix} shown={shown} cycleNo={cycleNo} />
      )}
    </>
  );
}

/**
 * Has no sort select, so the rows keep the order needsWorkSounds gives them. The level and
 * activity filters still apply, since they are already in the matrix.
 */
function PhoneList({ matrix }: { matrix: SoundMatrix }) {
  const rows = needsWorkSounds(matrix.rows);
  return (
    <div class="page" data-testid="sounds-phone">
      <Alert>
        <p>
          <b>Open this page on the laptop.</b> The full table needs a wide screen.
        </p>
      </Alert>
      <Card title="Sounds that need work">
        {rows.length === 0 ? (
          <p class="muted">No sound needs work for these children.</p>
        ) : (
          <ul class={styles.needs} data-testid="sounds-phone-list">
            {rows.map(({ sound, needsWork }) => (
              <li key={sound}>
                <b class="kid-text">{sound}</b> <span>Needs work: {needsWork}</span>
              </li>
            ))}
          </ul>
        )}
      </Card>
    </div>
  );
}
