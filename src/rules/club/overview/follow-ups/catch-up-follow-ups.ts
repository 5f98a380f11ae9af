/*
 * Turns the club's catch-up groups into cards for one class. A group with no child on the roster
 * gives no card, and the others keep their key and leader from their place in the full list. The
 * printed card gets all the children, while the title line names only the class's own. No group is
 * ever listed as done.
 */
import { childrenText } from '../../../../base/figure-text.ts';
import { catchUpGroupKeys } from '../../../assessment/sounds/catch-up-groups.ts';
import { activeMentors } from '../../../course/buddies/mentors.ts';
import { namesAmong } from '../../../model/child-names.ts';
import type { FollowUp, FollowUps } from './follow-up.ts';
import type { FollowUpSetting } from './follow-up-setting.ts';

/** A group is listed in each class that it has children of; its card names them all. */
export function catchUpFollowUps({
  catchUp,
  roster,
  students: everyone,
  focusWeek,
}: FollowUpSetting): FollowUps {
  const groups = catchUp?.groups ?? [];
  // Keys are made for the full list, so index i still fits after groups without own children drop
  // out.
  const keys = catchUpGroupKeys(groups);
  // The third adult leads the first group.
  const mentors = activeMentors(everyone);
  const open = groups.flatMap(({ sounds, students }, i): FollowUp[] => {
    const own = roster.filter(child => students.includes(child.student_id));
    if (own.length === 0) return [];
    const names = own.map(namesAmong(own)).join(', ');
    const others = students.length - own.length;
    const more = ` (+${childrenText(others)} from other classes)`;
    // The group at index 0 gets undefined and so no leader in its query; index 1 takes mentors[0].
    const leader = mentors[i - 1]?.student_id;
    return [
      {
        kind: 'CATCH_UP',
        key: `CATCH_UP:${keys[i]}`,
        student_ids: own.map(child => child.student_id),
        title: sounds.join(' · '),
        detail: others > 0 ? names + more : names,
        from: 'Students › Sounds',
        action: {
          label: 'Print group card',
          path: '/print/catch-up',
          query: {
            sounds: sounds.join(','),
            kids: students.join(','),
            week: String(focusWeek),
            ...(leader && { leader }),
          },
        },
        session_id: null,
      },
    ];
  });
  return { open, done: [] };
}
