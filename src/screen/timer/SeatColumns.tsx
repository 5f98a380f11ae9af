/*
 * Shows side by side what each seat's group does now and, on request, what comes next. Each group
 * code is first turned into a list of tracks, which then decides the column's colour, its marks
 * and its class names. Notes pass through a splitter, so that a level named in the text appears as
 * a shape and not as its code.
 */
import { type BandRow, classNamesForBands } from '../../rules/club/classes/band-rows.ts';
import { bandOfGroup, type GroupCode } from '../../rules/model/levels.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { splitAtLevels } from '../../rules/screen/timer/level-shapes.ts';
import type { SeatColumn } from '../../rules/screen/timer/timer-columns.ts';
import { classNames } from '../../ui/class-names.ts';
import { BandMark } from '../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../ui/teams/band-names.ts';
import { bandStyle } from '../../ui/teams/track-colors.ts';
import { FitText } from '../frame/FitText.tsx';
import look from '../frame/look.module.css';
import styles from './timer.module.css';

export interface SeatColumnsProps {
  columns: readonly SeatColumn[];
  bandRows: readonly BandRow[];
  /**
   * Off unless asked for: the running page passes it, while the change overlay leaves it out and
   * shows only the present task.
   */
  withNext?: boolean;
}

export function SeatColumns({ columns, bandRows, withNext = false }: SeatColumnsProps) {
  return (
    <FitText class={styles.room}>
      <ul class={classNames(look.list, styles.columns)} aria-label="What each group does now">
        {columns.map(({ seat, group, now, next }) => {
          // Zero, one or two tracks; the first one alone gives the column its style, so a mixed
          // group is coloured as INT.
          const tracks = tracksOf(group);
          return (
            <li
              key={seat}
              class={styles.column}
              style={tracks[0] && bandStyle(tracks[0])}
              data-testid="screen-column"
            >
              <p class={styles.badge} data-testid="screen-group-badge">
                {tracks.map(track => (
                  <BandMark key={track} band={track} label={bandShapeName(track)} />
                ))}
                {classNamesForBands(bandRows, tracks)}
                {tracks.length === 0 && <span class={look.muted}>Not in a group yet</span>}
              </p>
              <p class={styles.now} data-testid="screen-now">
                {now && <Note text={now} />}
              </p>
              {withNext && next && (
                <p class={styles.next}>
                  Next: <Note text={next} />
                </p>
              )}
            </li>
          );
        })}
      </ul>
    </FitText>
  );
}

/**
 * Plain strings are printed as they are and level pieces become marks, so "Sing with F2 by the
 * door" keeps its words but loses the code.
 */
function Note({ text }: { text: string }) {
  return (
    <>
      {splitAtLevels(text).map((piece, index) =>
        typeof piece === 'string' ? (
          piece
        ) : (
          <BandMark key={index} band={piece.band} label={bandShapeName(piece.band)} />
        ),
      )}
    </>
  );
}

function tracksOf(group: GroupCode): Track[] {
  // Answered before `bandOfGroup` is asked, because this group needs two marks and that call gives
  // at most one band.
  if (group === 'MIXED_BC') return ['INT', 'ADV'];
  const band = bandOfGroup(group);
  // An empty list makes the column say "Not in a group yet" and go without a band style.
  return band ? [band] : [];
}
