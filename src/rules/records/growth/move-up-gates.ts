/*
 * Works out what a child still has to pass to reach the next track. A mentor, a child without a
 * track and a child on a track with no next one get a result without gates, each with a note
 * instead. For the others, moveUpState supplies the advice and the word check, and two gates are
 * built from them. The placement gate comes first, since its `done` decides whether the word check
 * gate may report a result.
 */
import { countText } from '../../../base/figure-text.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import type { SoundCellState } from '../../assessment/sounds/sound-matrix.ts';
import { newestResult } from '../../club/move-up/move-up-advice.ts';
import type { MoveUpCheck } from '../../club/move-up/move-up-check.ts';
import { moveUpState } from '../../club/move-up/move-up-state.ts';
import { isMentor } from '../../model/tiers.ts';
import { nextTrack, TRACK_NAMES, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { sessionsAttended } from '../record-facts.ts';
import { growthPath, type Milestone } from './growth-path.ts';
import type { ChildSound, GrowthSourceWithSounds } from './growth-source.ts';
import { type Gate, placementGate } from './placement-gate.ts';

/** What stands between a child and the next track. */
export interface MoveUpGates {
  kind: 'MENTOR' | 'NO_LEVEL' | 'TOP' | 'GATES';
  from: Track | null;
  to: Track | null;
  title: string;
  /** In place of gates, for a child who cannot move up. */
  note: string | null;
  gates: Gate[];
  /**
   * How many of `gates` are done, out of `total`: 1 of 2 once the placement is passed but not the
   * word check, and 0 of 0 where there are no gates.
   */
  done: number;
  total: number;
  milestone: string | null;
  milestone_kind: Milestone['kind'] | null;
  /**
   * Filled for a child on B2 whose source has sounds. `total` counts sounds in other states too,
   * so the first two figures need not add up to it.
   */
  sounds_note: { secure: number; needs_work: number; total: number } | null;
}

const MENTOR_NOTE =
  'A mentor: half the time helping Fundamental 1, half the time reading chapter books. No level to move to.';
const NO_LEVEL_NOTE = 'Do a first placement, then put the child in a class.';

export function buildMoveUpGates(source: GrowthSourceWithSounds): MoveUpGates {
  const { student, assessments, sounds } = source;
  const id = student.student_id;
  const from = trackOfGroupCode(student.current_group);
  const to = from && nextTrack(from);
  // Tested before the track, so that a mentor whose group gives no track isn't told to do a first
  // placement.
  if (isMentor(student)) return withoutGates('MENTOR', from, 'Book Circle', MENTOR_NOTE);
  if (!from) return withoutGates('NO_LEVEL', from, 'Not in a level yet', NO_LEVEL_NOTE);

  if (!to) {
    const came = countText(sessionsAttended(id, source.sessions), 'session');
    const note = `The lead teacher decides when to move on to Book Circle. Came to ${came} so far.`;
    return withoutGates('TOP', from, 'After Advanced', note);
  }

  const { advice, basis, check } = moveUpState(student, assessments, source.diagnostics);
  const latest = newestResult(student, assessments);
  const placement = placementGate(from, latest, advice, student);
  // Without a `basis` the check is held back, and the second gate stays as it is before a
  // placement.
  const gates = [placement, wordCheckGate(placement.done, basis && check)];
  const { milestone } = growthPath(source);
  return {
    kind: 'GATES',
    from,
    to,
    title: `To move to ${TRACK_NAMES[to]}`,
    note: null,
    gates,
    done: gates.filter(gate => gate.done).length,
    total: gates.length,
    milestone: milestone?.text ?? null,
    milestone_kind: milestone?.kind ?? null,
    sounds_note: from === 'B2' && sounds ? soundCounts(sounds) : null,
  };
}

function withoutGates(
  kind: MoveUpGates['kind'],
  from: Track | null,
  title: string,
  note: string,
): MoveUpGates {
  const noSteps = { milestone: null, milestone_kind: null, sounds_note: null };
  return { kind, from, to: null, title, note, gates: [], done: 0, total: 0, ...noSteps };
}

function wordCheckGate(isPlaced: boolean, check: MoveUpCheck | undefined): Gate {
  // Null without a check. A known percentage fills the progress bar even while the text still says
  // that the placement comes first.
  const pct = check?.pct ?? null;
  const gate: Gate = {
    id: 'ALIEN_CHECK',
    label: `30-second made-up word check: ${MOVE_UP_PASS_PCT}% or more`,
    done: false,
    now: 'After the placement',
    ...(pct !== null && { progress: { value: pct, target: MOVE_UP_PASS_PCT } }),
  };
  if (!isPlaced || !check) return gate;
  // Each state returns, so a state added to the type has to be given its own text here.
  switch (check.state) {
    case 'NEEDS_CHECK':
      return { ...gate, now: 'Not run yet' };
    case 'MEMORISATION_ALERT':
      return { ...gate, now: `Last try: ${pct}%` };
    case 'PASSED':
      return { ...gate, done: true, now: `Passed: ${pct}%` };
  }
}

function soundCounts(sounds: readonly ChildSound[]) {
  const count = (wanted: SoundCellState) => sounds.filter(({ state }) => state === wanted).length;
  return { secure: count('SECURE'), needs_work: count('NEEDS_WORK'), total: sounds.length };
}
