/*
 * Gathers all follow-ups of a class. The setting is worked out once and handed to one finder per
 * kind, and the open and done lists of the finders are then joined separately.
 */
import { catchUpFollowUps } from './catch-up-follow-ups.ts';
import { absentFollowUps, returneeFollowUps } from './check-in-follow-ups.ts';
import type { FollowUpKind, FollowUps } from './follow-up.ts';
import { FOLLOW_UP_KINDS } from './follow-up.ts';
import { type FollowUpInput, type FollowUpSetting, followUpSetting } from './follow-up-setting.ts';
import { moveUpFollowUps } from './move-up-follow-ups.ts';
import { noteFollowUps } from './note-follow-ups.ts';
import { planFollowUps } from './plan-follow-ups.ts';

/**
 * The Record type makes a new kind fail to compile until it has a finder here.
 */
const FINDERS: Readonly<Record<FollowUpKind, (setting: FollowUpSetting) => FollowUps>> = {
  ABSENT: absentFollowUps,
  RETURNEE: returneeFollowUps,
  CHECK_DUE: noteFollowUps,
  MOVE_UP: moveUpFollowUps,
  PLAN_REVIEW: planFollowUps,
  CATCH_UP: catchUpFollowUps,
};

/** Kind after kind, and within a kind in the order of the roster. */
export function classFollowUps(input: FollowUpInput): FollowUps {
  const setting = followUpSetting(input);
  // FOLLOW_UP_KINDS sets the order of the result, not the order of the keys in FINDERS.
  const found = FOLLOW_UP_KINDS.map(kind => FINDERS[kind](setting));
  return { open: found.flatMap(({ open }) => open), done: found.flatMap(({ done }) => done) };
}
