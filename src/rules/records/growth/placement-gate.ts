import { shortDay } from '../../../base/dates.ts';
import { isPlacementLevel } from '../../assessment/placement/level-counts.ts';
import { PROMOTION_RULES } from '../../assessment/placement/placement-result.ts';
import type { MoveUpAdvice, RealResult } from '../../club/move-up/move-up-advice.ts';
import { PLACEMENT_LEVELS } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Track } from '../../model/tracks.ts';
import { levelWithWord } from './growth-source.ts';

export interface GateStep {
  label: string;
  done: boolean;
}

/** One thing that a child must pass to move up. */
export interface Gate extends GateStep {
  id: 'PLACEMENT' | 'ALIEN_CHECK';
  /** Where the child stands. */
  now: string;
  steps?: GateStep[];
  /** In percent. */
  progress?: { value: number; target: number };
}

/** The rules count a share of the questions; adults think of the five of a story. */
const QUESTIONS = 5;

const ALSO_ASKED: Readonly<Partial<Record<Track, string>>> = {
  B1: ', no added “-uh”',
  INT: ', reading and questions',
};

/** For a track that has a next one. */
export function placementGate(
  track: Track,
  latest: RealResult | undefined,
  advice: MoveUpAdvice,
  { current_level, last_assessed_at }: Pick<Student, 'current_level' | 'last_assessed_at'>,
): Gate {
  const hasLevelAlone = !latest && last_assessed_at && isPlacementLevel(current_level);
  const without = hasLevelAlone ? `Latest: ${levelWithWord(current_level)}` : 'No placement yet';
  // The level alone doesn't tell how the child read.
  const steps = hasLevelAlone ? [] : stepsOf(track, latest);
  if (advice.reasons.includes('ROTE_MEMORIZER')) {
    steps.push({ label: 'No memorisation flag on this placement', done: false });
  }
  if (advice.reasons.includes('REGROUPED')) {
    steps.push({ label: 'Taken since the level was last set', done: false });
  }
  return {
    id: 'PLACEMENT',
    label: `Placement at ${PROMOTION_RULES[track]!.min_level}${ALSO_ASKED[track] ?? ''}`,
    done: advice.state === 'READY_TO_MOVE_UP',
    now: latest ? latestText(track, latest) : without,
    steps,
  };
}

/** Whether a level is high enough for the next track, whatever else that asks. */
function reachesMark(track: Track, level: Student['current_level']): boolean {
  const least = PLACEMENT_LEVELS.indexOf(PROMOTION_RULES[track]!.min_level);
  return isPlacementLevel(level) && PLACEMENT_LEVELS.indexOf(level) >= least;
}

function stepsOf(track: Track, latest: RealResult | undefined): GateStep[] {
  const { min_level, min_comp_ratio, min_cwpm } = PROMOTION_RULES[track]!;
  const { comprehension, story_orf } = latest?.subtasks ?? {};
  const steps = [
    {
      label: `Placement at ${levelWithWord(min_level)}${min_level === PLACEMENT_LEVELS.at(-1) ? '' : ' or above'}`,
      done: latest !== undefined && reachesMark(track, latest.computed_result.assigned_level),
    },
  ];
  if (track === 'B1') {
    const addsNone = latest?.tag_counts['E-ep'] === 0 && !latest.wave?.l1_flags.includes('L1-EP');
    steps.push({ label: 'No added “-uh” on the sounds', done: addsNone && saidSounds(latest) });
  }
  if (min_comp_ratio) {
    const done = (comprehension?.accuracy_ratio ?? 0) >= min_comp_ratio;
    const questions = Math.round(min_comp_ratio * QUESTIONS);
    steps.push({ label: `${questions} of ${QUESTIONS} questions right`, done });
  }
  if (min_cwpm && story_orf) {
    steps.push({ label: `${min_cwpm} words a minute`, done: story_orf.cwpm >= min_cwpm });
  }
  return steps;
}

/** A child who said none cannot have shown how. */
function saidSounds({ computed_result, subtasks }: RealResult): boolean {
  return (
    computed_result.assigned_level !== 'L0' || (subtasks.letter_sounds?.correct_count ?? 0) > 0
  );
}

function latestText(track: Track, { computed_result, assessed_on, subtasks }: RealResult): string {
  const parts = [
    `Latest: ${levelWithWord(computed_result.assigned_level)}, ${shortDay(assessed_on)}`,
  ];
  // How many were asked depends on how far the child read.
  const { correct_count = 0, activated_question_count = 0 } = subtasks.comprehension ?? {};
  if (track === 'INT' && activated_question_count > 0) {
    parts.push(`${correct_count} of ${activated_question_count} questions`);
  }
  if (track === 'INT' && subtasks.story_orf)
    parts.push(`${subtasks.story_orf.cwpm} words a minute`);
  return parts.join(' · ');
}
