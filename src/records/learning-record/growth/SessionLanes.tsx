/*
 * Draws two thin lanes on the shared time scale, one for sessions and one for home practice. Both
 * place their marks on the middle line and take the radius from the same sessions, so that dots of
 * one chart are equally large in both.
 */
import { dotRadius } from '../../../rules/records/growth/chart-scale.ts';
import { orYet } from '../../../rules/records/growth/growth-texts.ts';
import { HomeMark, SessionMark } from './ChartMarks.tsx';
import { Lane, type LaneProps } from './Lane.tsx';

const HEIGHT = 30;
const MIDDLE = HEIGHT / 2;

/**
 * Measured on the scaled places, so the radius follows the drawn distance between sessions and not
 * the dates.
 */
const radiusOf = ({ chart, scale }: LaneProps) =>
  dotRadius(chart.sessions.map(({ x }) => scale.at(x)));

export function SessionsLane(props: LaneProps) {
  const { chart, scale } = props;
  const radius = radiusOf(props);
  // The chart can hold sessions and still count as empty for attendance; dropping them keeps marks
  // from being drawn under the text.
  const sessions = chart.empty.sessions ? [] : chart.sessions;
  return (
    <Lane
      {...props}
      id="sessions"
      title="Sessions"
      height={HEIGHT}
      empty={chart.empty.sessions && { text: `No attendance taken${orYet(chart)}`, y: 19 }}
    >
      {sessions.map(({ session_id, x, status, returnee }) => (
        <g
          key={session_id}
          {...(status && { 'data-testid': 'growth-session', 'data-status': status })}
        >
          <SessionMark
            x={scale.at(x)}
            y={MIDDLE}
            radius={radius}
            status={status}
            returnee={returnee}
          />
        </g>
      ))}
    </Lane>
  );
}

/**
 * Takes its marks from the home list but its radius from all sessions: few ticks don't make larger
 * dots.
 */
export function HomeLane(props: LaneProps) {
  const { chart, scale } = props;
  const radius = radiusOf(props);
  return (
    <Lane
      {...props}
      id="home"
      title="Home practice"
      unit="ticked at check-in"
      height={HEIGHT}
      empty={chart.empty.home && { text: `Home not ticked at check-in${orYet(chart)}`, y: 19 }}
    >
      {chart.home.map(({ session_id, x }) => (
        <g key={session_id} data-testid="growth-home-session">
          <HomeMark x={scale.at(x)} y={MIDDLE} radius={radius} />
        </g>
      ))}
    </Lane>
  );
}
