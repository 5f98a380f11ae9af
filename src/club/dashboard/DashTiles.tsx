import type { ComponentChildren } from 'preact';
import { childrenText, countText } from '../../base/figure-text.ts';
import { cycleDateLabel } from '../../rules/assessment/big/assessment-windows.ts';
import type { DashboardFigures } from '../../rules/dashboard/dashboard-figures.ts';
import { classNames } from '../../ui/class-names.ts';
import { Dotted } from '../../ui/Dotted.tsx';
import { DashSpark } from './DashSpark.tsx';
import styles from './DashTiles.module.css';

type DashTilesProps = Pick<DashboardFigures, 'attendance' | 'placement' | 'home'>;

/**
 * The home slice also tells the attendance tile whether there has been a check-in. That tile's own
 * `last` stays empty until the session is over, so alone it would claim that no check-in exists.
 */
export function DashTiles({ attendance, placement, home }: DashTilesProps) {
  return (
    <ul class={classNames('tiles', styles.tiles)} aria-label="How the club is doing">
      <AttendanceTile {...attendance} hasCheckIn={home.last !== undefined} />
      <PlacementTile {...placement} />
      <HomeTile {...home} />
    </ul>
  );
}

/**
 * Puts the test id on the list item, so that a test reads title, figure and line as one text.
 */
function Tile(props: { title: string; testid: string; children: ComponentChildren }) {
  return (
    <li class={styles.tile} data-testid={props.testid}>
      <p class="muted">{props.title}</p>
      {props.children}
    </li>
  );
}

/** A check-in counts once its session is over. */
function AttendanceTile({
  rate,
  last,
  missed,
  spark,
  hasCheckIn,
}: DashTilesProps['attendance'] & { hasCheckIn: boolean }) {
  // A null rate shows a dash, while a rate of 0 shows "0%". The first part of the line has three
  // outcomes: the last session's count, the sentence that nothing is checked in, or `false` when a
  // check-in exists but has no finished session yet.
  return (
    <Tile title="Attendance, last 7 sessions" testid="dash-tile-attendance">
      <p class={styles.figure}>
        <b data-testid="dash-attendance-rate">{rate === null ? '—' : `${rate}%`}</b>
      </p>
      <p class={styles.line}>
        <Dotted
          parts={[
            last ? (
              <>
                Last session{' '}
                <span data-testid="dash-attendance-last">
                  {last.present} of {last.roll}
                </span>
              </>
            ) : (
              !hasCheckIn && 'No session checked in yet'
            ),
            <span
              key="missed"
              class={missed > 0 ? styles.warning : undefined}
              data-testid="dash-attendance-missed"
            >
              {missed} missed 2+ weeks
            </span>,
          ]}
        />
      </p>
      <DashSpark values={spark} testid="dash-attendance-spark" />
    </Tile>
  );
}

/**
 * The title switches to "last" once the cycle is over, so figures of a finished cycle aren't taken
 * for those of a running one.
 */
function PlacementTile(placement: DashTilesProps['placement']) {
  return (
    <Tile
      title={`Placed in the ${placement.is_cycle_over ? 'last' : 'current'} 24 weeks`}
      testid="dash-tile-placement"
    >
      <p class={styles.figure}>
        <b data-testid="dash-placed">{placement.placed}</b> of {placement.total}
      </p>
      <p class={styles.line}>
        <Dotted
          parts={[
            <span key="up" data-testid="dash-moved-up">
              {placement.moved_up} moved up
            </span>,
            <span key="check" data-testid="dash-to-check">
              {placement.to_check} to check
            </span>,
            <span key="new" data-testid="dash-not-placed">
              {countText(placement.not_placed, 'new child', 'new children')} not placed
            </span>,
          ]}
        />
      </p>
    </Tile>
  );
}

/**
 * Without a last check-in the figure is a dash and the "of … here" part drops out. `??` keeps a
 * true 0, so a session at which nobody practised still reads 0.
 */
function HomeTile({ last, series }: DashTilesProps['home']) {
  return (
    <Tile title="Home practice" testid="dash-tile-home">
      <p class={styles.figure}>
        <b data-testid="dash-home-active">{last?.practised ?? '—'}</b>
        {last && ` of ${childrenText(last.here)} here`}
      </p>
      <p class={styles.line} data-testid="dash-home-line">
        {last
          ? `Ticked Home at check-in · ${cycleDateLabel(last.session_date)}`
          : 'No check-in yet'}
      </p>
      <DashSpark values={series.map(({ practised }) => practised)} testid="dash-home-spark" />
    </Tile>
  );
}
