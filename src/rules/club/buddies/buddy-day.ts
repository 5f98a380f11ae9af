import { nextStamp } from '../../../base/stamps.ts';
import {
  buddyTracks,
  mentorIds,
  type PairingInput,
  suggestBuddyPlan,
} from '../../course/buddies/buddy-pairing.ts';
import {
  type BuddyMove,
  buddyPlanWarnings,
  moveBuddyChild,
  setGroupBook,
  stampBuddyPlan,
  swapBuddy,
} from '../../course/buddies/buddy-plan-edits.ts';
import { buddyPairHistory, membersOf } from '../../course/buddies/pair-history.ts';
import { reconcileBuddyPlan } from '../../course/buddies/todays-buddy-plan.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { BuddyGroup, BuddyPlan, ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import { withGroupsOfToday } from '../classes/team-members.ts';

/** Today's reading buddies as the adults see them. */
export interface BuddyDay {
  readonly present: readonly Student[];
  readonly input: PairingInput;
  readonly tracks: ReadonlyMap<string, Track>;
  readonly mentors: ReadonlySet<string>;
  readonly plan: BuddyPlan;
  /** False also when the saved plan had to be fitted to those who are here. */
  readonly isSaved: boolean;
  /** Children who would be together for the third week running. */
  readonly repeats: ReadonlySet<string>;
}

export type BuddyEdit =
  | { readonly type: 'SAVE' | 'START_AGAIN' }
  | { readonly type: 'MAKE_BUDDY'; readonly id: string }
  | { readonly type: 'MOVE'; readonly id: string; readonly to: BuddyMove }
  | { readonly type: 'BOOK'; readonly buddy_id: string; readonly book: BuddyGroup['book'] };

interface ClubRecords {
  readonly students: readonly Student[];
  readonly sessions: readonly ClassSession[];
  readonly teams: readonly Team[];
}

export function buddyDayOf(
  session: ClassSession,
  { students, sessions, teams }: ClubRecords,
): BuddyDay {
  const { week_number: week, buddy_plan: saved } = session;
  const here = presentIds(session);
  // Whoever has left the club since an ended session was still there.
  const isCounted = (child: Student) => child.active || session.ended_at !== undefined;
  const present = withGroupsOfToday(
    students.filter(child => isCounted(child) && here.has(child.student_id)),
    teams,
  );
  const input = { children: present, week, history: buddyPairHistory(sessions, week) };
  const plan = saved ? reconcileBuddyPlan(saved, input) : suggestBuddyPlan(input);
  return {
    present,
    input,
    tracks: buddyTracks(present),
    mentors: mentorIds(present),
    plan,
    isSaved: plan === saved,
    repeats: new Set(buddyPlanWarnings(plan, week, input.history).repeats.flat()),
  };
}

/** For the session as it is stored, so that an edit builds on those saved just before it. */
export function withBuddyEdit(
  session: ClassSession,
  club: ClubRecords,
  edit: BuddyEdit,
  now: string,
): ClassSession {
  const plan = editedPlan(buddyDayOf(session, club), edit);
  const isEdited =
    edit.type === 'SAVE' ? session.buddy_plan?.edited === true : edit.type !== 'START_AGAIN';
  const savedAt = nextStamp(now, session.buddy_plan?.saved_at);
  return { ...session, buddy_plan: stampBuddyPlan(plan, isEdited, savedAt) };
}

function editedPlan({ plan, input, tracks }: BuddyDay, edit: BuddyEdit): BuddyPlan {
  // An edit names a group by the buddy on the screen; an edit just before may have made it a reader.
  const buddyOf = (id: string) =>
    plan.groups.find(group => membersOf(group).includes(id))?.buddy_id ?? id;
  switch (edit.type) {
    case 'SAVE':
      return plan;
    case 'START_AGAIN':
      return suggestBuddyPlan(input);
    case 'MAKE_BUDDY':
      return swapBuddy(plan, edit.id);
    case 'BOOK':
      return setGroupBook(plan, buddyOf(edit.buddy_id), edit.book);
    case 'MOVE': {
      const { id, to } = edit;
      const target = to.kind === 'GROUP' ? { ...to, buddy_id: buddyOf(to.buddy_id) } : to;
      return moveBuddyChild(plan, id, target, tracks);
    }
  }
}
