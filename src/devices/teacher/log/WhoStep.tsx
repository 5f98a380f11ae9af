/*
 * Lists the children of the session as chips to pick from, grouped in class cards. The records are
 * first reduced to the children here, then split by the adult's focus into a pinned list and the
 * others, which go into a fold. Both lists are drawn by the same two helpers, and a tap toggles
 * the child's id in the shared draft. For a check-in focus the split also needs the placements, so
 * the step waits for them.
 */
import { useMemo } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import {
  type SeatFocus,
  seatFocusText,
  splitBySeatFocus,
} from '../../../rules/assessment/notes/seat-focus.ts';
import { withGroupsOfToday } from '../../../rules/club/classes/team-members.ts';
import {
  byClass,
  checkInHalves,
  childrenHere,
  newsOfChildren,
} from '../../../rules/devices/teacher/who-is-here.ts';
import type { Student } from '../../../rules/model/student.ts';
import { teamLabel } from '../../../rules/model/team.ts';
import { isMentor } from '../../../rules/model/tiers.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { NEIGHBOURS_COUNT } from '../../../ui/buttons/double-press.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Chip } from '../../../ui/Chip.tsx';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import { ClassCard } from '../../../ui/teams/ClassCard.tsx';
import { MentorMark } from '../../../ui/teams/MentorMark.tsx';
import type { TabProps } from '../use-phone-records.ts';
import { NoteStep } from './NoteStep.tsx';
import { type DraftProps, toggled } from './note-draft.ts';
import styles from './steps.module.css';

const NO_CLASS = 'Not in a class yet';
/**
 * Stands in for the two halves outside check-in time and while the placements are unread.
 */
const NO_CHECK_INS = { A1: [], A2: [] };

type Props = TabProps & DraftProps & { focus: SeatFocus };

/** The adult's own children on top, everybody else folded away. */
export function WhoStep({ club, classSession, data, records, focus, draft, onEdit }: Props) {
  // The draft is not among the dependencies: picking a child redraws the chips without sorting the
  // children again.
  const { isCheckedIn, pinned, others, news } = useMemo(() => {
    const students = withGroupsOfToday(data.students, data.teams);
    const { children, isCheckedIn } = childrenHere(students, classSession);
    const { placements } = data;
    // The halves need the placements, and testing them here also lets the call receive them as
    // present, not optional.
    const halves =
      focus.kind === 'CHECK_IN' && placements
        ? checkInHalves({ ...data, placements }, classSession, club.config)
        : NO_CHECK_INS;
    return {
      isCheckedIn,
      ...splitBySeatFocus(children, focus, halves),
      news: newsOfChildren(students, classSession, data.sessions),
    };
  }, [club, classSession, data, focus]);

  // The children to check are picked by their results, and must not move in under a finger.
  const isListUnread = focus.kind === 'CHECK_IN' && !data.placements;
  // Waiting ends when the placements arrive or the reading fails. After a failure the step goes on
  // with empty halves, so the rest of the page stays usable and the text for an empty pinned list
  // speaks of the failed reading, not of an absent group.
  if (isListUnread && !records.failure) {
    return (
      <div class={styles.waiting}>
        <Loading />
      </div>
    );
  }
  const nobody = isListUnread ? 'The list could not be read.' : 'Nobody from this group is here.';

  // Whether a chip is pressed is read from the draft alone, so a child picked in the fold stays
  // picked when a new focus moves the chip to the pinned list.
  const chip = (child: Student) => (
    <ToggleChip
      key={child.student_id}
      pressed={draft.childIds.includes(child.student_id)}
      data-testid="child-chip"
      data-id={child.student_id}
      onValue={() => onEdit({ childIds: toggled(draft.childIds, child.student_id) })}
    >
      <ChildName child={child} among={data.students} /> {isMentor(child) && <MentorMark />}{' '}
      {news.has(child.student_id) && (
        <Chip data-testid="returnee-mark">{news.get(child.student_id)}</Chip>
      )}
    </ToggleChip>
  );

  // Children without a team share one card: its team is null, its key is the empty string and its
  // label is the constant above. The count covers only the members passed in, so a class split
  // between the pinned list and the fold shows a part of its children in each.
  const classCards = (children: readonly Student[]) =>
    byClass(children, data.teams).map(({ team, members }) => (
      <ClassCard
        key={team?.team_id ?? ''}
        wide
        team={team}
        level={team?.level ?? null}
        label={NO_CLASS}
        count={`${members.length} here`}
        aria-label={team ? teamLabel(team).label : NO_CLASS}
        data-testid="who-class"
        data-team={team?.team_id ?? ''}
      >
        <div class={styles.grid} {...NEIGHBOURS_COUNT}>
          {members.map(chip)}
        </div>
      </ClassCard>
    ));

  // The link for a late child needs both a check-in that was taken and a session dated today.
  // Before check-in everyone on the list already counts as here, so nobody could be missing from
  // it.
  return (
    <NoteStep number={1} title="Who">
      {!isCheckedIn && (
        <p class={styles.small}>Check-in is not taken yet, so everyone on the list is here.</p>
      )}
      <p class="muted" data-testid="pin-label">
        {seatFocusText(focus)}
      </p>
      <div class={styles.step} data-testid="pinned-children">
        {pinned.length > 0 ? classCards(pinned) : <p>{nobody}</p>}
      </div>
      {others.length > 0 && (
        <Fold title={`Everyone else here (${others.length})`} data-testid="other-children">
          <div class={styles.step}>{classCards(others)}</div>
        </Fold>
      )}
      {isCheckedIn && classSession.session_date === localDate() && (
        <Link alone class="tap-link" href={href('/checkin', { id: classSession.class_session_id })}>
          Late child? Check in
        </Link>
      )}
    </NoteStep>
  );
}
