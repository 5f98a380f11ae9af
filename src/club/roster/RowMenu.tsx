/*
 * Builds the menu of one child, the one that `roster.menuFor` holds. That signal opens and closes
 * it: a value draws the menu beside the button it carries, and null draws nothing. Places to go
 * come first and status changes after them. Links lead to other screens, while the other items
 * write to the roster or start a save there.
 */
import { STATUS_ACTION_LABELS, statusActionsFor } from '../../rules/club/children/roster-status.ts';
import type { Student } from '../../rules/model/student.ts';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { type MenuItem, MenuList } from '../../ui/dialogs/MenuList.tsx';
import type { OpenRoster } from './open-roster.ts';

/** All that an adult can do for one child; one menu serves every row. */
export function RowMenu({ roster }: { roster: OpenRoster }) {
  const open = roster.menuFor.value;
  if (!open) return null;
  const name = roster.nameOf.value(open.child);
  return (
    <MenuList
      label={`More for ${name}`}
      title={name}
      items={[...placesOf(open.child, roster), ...statusItems(open.child, roster)]}
      beside={{ current: open.button }}
      onClose={() => {
        roster.menuFor.value = null;
      }}
      data-testid="roster-row-menu"
    />
  );
}

function placesOf(child: Student, roster: OpenRoster): MenuItem[] {
  const id = child.student_id;
  const items: MenuItem[] = [
    { label: 'View profile', href: href('/student', { id }) },
    { label: 'Learning record', href: href('/student/record', { id }) },
  ];
  if (session.can('assessment.run')) {
    items.push(
      { label: 'Skill check', href: href('/student/assess', { id }) },
      { label: 'Placement', href: href('/assess', { student: id }) },
    );
  }
  // Until evidence and sessions have both been read, `readingOf` answers null for every child, so
  // the move-up item is absent rather than wrong.
  const step = roster.readingOf.value(child)?.step;
  // In the row, a plan to review takes the place of this.
  if (step) {
    const onClick = () => {
      roster.movingUpId.value = id;
    };
    items.push({ label: 'Move-up check', onClick });
  }
  if (child.active && session.can('teams.edit')) {
    const target = href('/groups', { student: id });
    items.push({ label: 'Move to class…', href: target, testid: 'menu-move-team' });
  }
  return items;
}

function statusItems(child: Student, roster: OpenRoster): MenuItem[] {
  const rights = { promote: session.can('mentor.promote'), edit: session.can('roster.edit') };
  // Only the first status action is marked `apart`, since it is the one that follows the places.
  return statusActionsFor(child, rights).map((action, index) => ({
    label: STATUS_ACTION_LABELS[action],
    apart: index === 0,
    track: action === 'PROMOTE' ? 'MENTOR' : undefined,
    testid: `menu-${action}`,
    // The promise can be dropped: `changeStatus` catches what goes wrong and puts it in
    // `saveError`.
    onClick: () => void roster.changeStatus(child, action),
  }));
}
