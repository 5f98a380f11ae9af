/*
 * Shows the stations in a row with the group that is at each of them, and the time left. The
 * stations' state comes from the parent and is only read here: `rotation` places the groups, and
 * `clock` picks the hints and the closing message. The clock is a component of its own, so its
 * ticks redraw it without redrawing the stations. The key line names the keys, but no key is
 * handled here.
 */
import { Fragment } from 'preact';
import {
  type BandRow,
  classesOfTeam,
  mostClassesInTeam,
} from '../../../rules/club/classes/band-rows.ts';
import {
  STATION_COUNT,
  STATION_LETTERS,
  type StationsState,
  stationLevelAt,
  stationMsLeft,
} from '../../../rules/lessons/clocks/station-clock.ts';
import type { LevelTier } from '../../../rules/lessons/levels/level-tiers.ts';
import { clockText } from '../../../rules/screen/shell-timer.ts';
import { classNames } from '../../../ui/class-names.ts';
import { ScreenClassLogo } from '../../../ui/teams/ScreenClassLogo.tsx';
import { FitText } from '../../frame/FitText.tsx';
import { KeyLine } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import { useNow } from '../../frame/use-now.ts';
import { useHasChanged } from '../use-has-changed.ts';
import styles from './StationBoard.module.css';
import { StationPicture } from './StationPicture.tsx';
import { TeamShape } from './TeamShape.tsx';

/**
 * The entries A, B and C are looked up by station letter, so a further letter in `STATION_LETTERS`
 * needs its name and work here as well.
 */
const STATION_TEXTS = {
  title: 'Station time',
  done: 'Every group has been to every station!',
  A: { name: 'Big screen', work: 'Sounds and caps' },
  B: { name: 'Hands-on', work: 'Caps, sand tray, books' },
  C: { name: 'Teacher’s mat', work: 'Read with the teacher' },
  needs_review: true,
} as const;

/**
 * Covers the clock states other than DONE. The lookup below stands behind a check for DONE, which
 * is what lets it compile; a new clock state needs its verb here.
 */
const SPACE_VERBS = { READY: 'start', RUNNING: 'pause', PAUSED: 'go on' };

interface StationBoardProps {
  stations: StationsState;
  bandRows: readonly BandRow[];
}

/** Which group is at which station, and for how long. */
export function StationBoard({ stations, bandRows }: StationBoardProps) {
  const { rotation, clock, minutes } = stations;
  // Goes to each chip and decides whether it gets the arriving style. It works together with the
  // chip's `key={rotation}`: a move makes Preact build the chip anew, and a CSS animation starts
  // from the beginning on a new element, whereas it would not run again on a kept one with the
  // same class.
  const hasMoved = useHasChanged(rotation);
  return (
    <div class={look.page} data-testid="station-board">
      <div class={styles.head}>
        <h1 class={look.title}>{STATION_TEXTS.title}</h1>
        <StationClock stations={stations} />
      </div>
      <div class={styles.ring} style={{ '--most-classes': mostClassesInTeam(bandRows) }}>
        {STATION_LETTERS.map((letter, index) => (
          <Fragment key={letter}>
            {index > 0 && <span class={styles.arrow} />}
            <section
              class={classNames(look.board, styles.station)}
              data-testid={`station-${letter}`}
            >
              <h2>
                <b>{letter}</b> {STATION_TEXTS[letter].name}
              </h2>
              <TeamChip
                key={rotation}
                team={stationLevelAt(rotation, index)}
                bandRows={bandRows}
                isArriving={hasMoved}
                testid={`station-${letter}-team`}
              />
              <StationPicture station={letter} />
              <p>{STATION_TEXTS[letter].work}</p>
            </section>
          </Fragment>
        ))}
        <span class={styles.wayBack} />
      </div>
      {clock === 'DONE' && (
        <p class={styles.done} role="status" data-testid="station-done">
          {STATION_TEXTS.done}
        </p>
      )}
      <KeyLine
        hints={[
          clock !== 'DONE' && ['Space', `${SPACE_VERBS[clock]} the station clock`],
          clock !== 'DONE' && ['N', 'move now'],
          ['R', 'start again'],
        ]}
        note={`${minutes} minutes each`}
      />
    </div>
  );
}

/**
 * Holds the ticking for the whole board. `rotation` counts from 0, so a value of 1 fills the first
 * two pips and is read out as station 2. DONE fills all of them, whatever the rotation.
 */
function StationClock({ stations }: { stations: StationsState }) {
  const { rotation, clock } = stations;
  // The wait until the shown second changes. With 61,400 ms left it is 400 ms, after which 61,000
  // are left. On an exact second the remainder is 0, which `|| 1000` turns into a full second, as
  // a wait of 0 would redraw without a pause. Null means no ticking while the clock stands.
  const now = useNow(at =>
    clock === 'RUNNING' ? stationMsLeft(stations, at) % 1000 || 1000 : null,
  );
  // Rounded up, so that zero shows only when the time is really over: 61,400 ms count as 62
  // seconds and a last single millisecond as 1.
  const left = clockText(Math.ceil(stationMsLeft(stations, now) / 1000));
  const isDone = clock === 'DONE';
  return (
    <p
      class={styles.clock}
      role="timer"
      aria-label={
        isDone ? 'Stations finished' : `Station ${rotation + 1} of ${STATION_COUNT}, ${left} left`
      }
      data-testid="station-clock"
    >
      {STATION_LETTERS.map((letter, pip) => (
        <i key={letter} data-filled={isDone || pip <= rotation ? '' : undefined} />
      ))}
      <b>{isDone ? '✓' : left}</b>
      {clock === 'PAUSED' && <small>❚❚</small>}
    </p>
  );
}

interface TeamChipProps {
  team: LevelTier;
  bandRows: readonly BandRow[];
  isArriving: boolean;
  testid: string;
}

/**
 * The shape of the level does not depend on the classes, so a level without any still has a sign
 * at its station. Logos are drawn for all its classes, with or without a name.
 */
function TeamChip({ team, bandRows, isArriving, testid }: TeamChipProps) {
  const classes = classesOfTeam(bandRows, team);
  // `flatMap` drops an empty array, so a class with a missing or empty name leaves no gap: names
  // "X", none and "Y" give two entries.
  const names = classes.flatMap(({ name }) => name || []);
  // Each name but the last carries its dot inside its own span, and the space stands between the
  // spans. "X ·" and "Y" can thus part at the space, while the dot belongs to the name before it.
  // The index is the key because two classes may have the same name.
  return (
    <div
      class={classNames(styles.chip, isArriving && styles.arriving)}
      data-testid={testid}
      data-track={team}
    >
      <FitText>
        <p class={styles.signs}>
          <TeamShape team={team} />
          {classes.map(({ logo }, index) => (
            <ScreenClassLogo key={index} logo={logo} size="2em" />
          ))}
        </p>
        {names.length > 0 && (
          <p data-testid="station-class-name">
            {names.map((name, index) => (
              <Fragment key={index}>
                {index > 0 && ' '}
                <span class={styles.name}>{index < names.length - 1 ? `${name} ·` : name}</span>
              </Fragment>
            ))}
          </p>
        )}
      </FitText>
    </div>
  );
}
