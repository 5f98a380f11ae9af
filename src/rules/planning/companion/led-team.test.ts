/*
 * Checks which phonics team an adult leads in a given block, depending on the seat, the levels
 * that have children and the number of adults. `ledBy` builds a whole session from a preset plan,
 * derives its timeline and passes both to `teamLedBy`, so the table below covers the plan and its
 * staffing as well as the final choice of team.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { PhonicsTeam, Seat, StaffMode } from '../../model/club-constants.ts';
import type { Track } from '../../model/tracks.ts';
import { teamLedBy } from './led-team.ts';

const { config } = aClub();

function ledBy(seat: Seat, block: string, levels: readonly Track[], mode: StaffMode) {
  const preset = block.startsWith('custom_card') ? 'week1_baseline' : 'club_standard_120';
  const club_plan = planFromPreset(preset, null, '10:00', mode);
  // Gives T2 the INT class in the second station block only, so the same seat can lead UGO in the
  // first and ODUM in the second.
  const who = { 'INT:station_split-2-1': 'T2' } as const;
  const session = aSession({ club_plan: { ...club_plan, who } });
  const timeline = sessionTimeline(session, config)!;
  // With two adults nobody sits in T2, yet the table still asks for that seat.
  const seats = mode === '3_ADULTS' ? (['T1', 'T2', 'T3'] as const) : (['T1', 'T3'] as const);
  const teachers = seats.map(each => ({ teacher_id: each, display_name: each, seat: each }));
  const teams = levels.map(level => aClass({ team_id: level, level }));
  // One child in each class: a level missing from `levels` counts as empty, and `teamLedBy` passes
  // over it.
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  const day = { records: { teachers }, session, timeline };
  return teamLedBy(seat, day, block, config, { teams, students });
}

// A block without groups, such as `silent_signal-1`, takes its answer from the nearest block that
// has them. In the last case B1 and B2 have no children, so T1 cannot get the usual UGO and the
// first level with children, INT, gives ODUM.
test.each([
  ['T2', 'station_split-1', ['B1', 'B2', 'INT'], 'UGO'],
  ['T2', 'station_split-2', ['B2', 'INT'], 'ODUM'],
  ['T2', 'silent_signal-1', ['B1', 'B2', 'INT'], 'UGO'],
  ['T2', 'learning_game-1', ['B2', 'INT'], 'ODUM'],
  ['T3', 'station_split-1', ['B1', 'B2', 'ADV'], 'ENYI'],
  ['T3', 'station_split-2', ['B1', 'B2', 'INT'], 'ODUM'],
  ['T3', 'station_split-1', ['B1', 'B2'], 'UGO'],
  ['T3', 'station_split-1', ['B1', 'B2', 'INT'], 'UGO', '2_ADULTS'],
  // By the seat whose tasks A3 has that day.
  ['T2', 'station_split-1', ['B1', 'B2', 'INT'], 'UGO', '2_ADULTS'],
  ['T2', 'custom_card-2', ['B1', 'B2', 'INT'], 'ODUM'],
  ['T1', 'custom_card-2', ['INT', 'ADV'], 'ODUM'],
] as [Seat, string, Track[], PhonicsTeam, StaffMode?][])(
  '%s in %s of a club with %s leads %s',
  (seat, block, levels, team, mode = '3_ADULTS') => {
    expect(ledBy(seat, block, levels, mode)).toBe(team);
  },
);
