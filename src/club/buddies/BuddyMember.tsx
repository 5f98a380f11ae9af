import { useSignal } from '@preact/signals';
import type { TargetedKeyboardEvent } from 'preact';
import type { BuddyDay, BuddyEdit } from '../../rules/club/buddies/buddy-day.ts';
import { buddyShapeOf } from '../../rules/course/buddies/buddy-board.ts';
import { isWithA3Age } from '../../rules/course/buddies/buddy-pairing.ts';
import type { ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { Chip } from '../../ui/Chip.tsx';
import { SelectField, type SelectOption } from '../../ui/fields/SelectField.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { BuddyShape } from '../../ui/teams/BuddyShape.tsx';
import styles from './Pairs.module.css';

/** Every child's list names every group: beyond this many, a list is filled when it is reached for. */
const GROUPS_LISTED_AT_ONCE = 20;
const CHOOSING_KEY = /^(Arrow\w+|Page\w+|End|\S)$/;

interface BuddyMemberProps {
  day: BuddyDay;
  child: Student;
  students: readonly Student[];
  part: 'BUDDY' | 'READER' | 'WITH_A3';
  /** All groups, by their buddy's id. */
  targets: readonly SelectOption<string>[];
  ownGroup: string | undefined;
  /** With whom the youngest stay. */
  keeper: ScriptAdult;
  edit: (edit: BuddyEdit) => unknown;
}

export function BuddyMember(props: BuddyMemberProps) {
  const { day, child, students, part, targets, ownGroup, keeper, edit } = props;
  const name = namesAmong(students)(child);
  const id = child.student_id;
  const isWithA3 = part === 'WITH_A3';
  const isListed = useSignal(targets.length <= GROUPS_LISTED_AT_ONCE);
  const list = () => {
    isListed.value = true;
  };
  const options = [
    { value: '', label: 'Move to…' },
    ...(isListed.value ? targets.filter(({ value }) => value !== ownGroup) : []),
    { value: 'NEW', label: 'A new pair' },
    ...(isWithA3 ? [] : [{ value: 'A3', label: `With ${keeper}` }]),
  ];
  function move(to: string) {
    if (to === 'NEW' || to === 'A3') edit({ type: 'MOVE', id, to: { kind: to } });
    else if (to) edit({ type: 'MOVE', id, to: { kind: 'GROUP', buddy_id: to } });
  }

  return (
    <li
      class={styles.member}
      data-child={id}
      data-testid={isWithA3 ? 'buddy-a3-member' : 'buddy-member'}
    >
      <div class={styles.who}>
        <span class={styles.shape}>
          <BuddyShape team={buddyShapeOf(id, day.tracks, day.mentors)} />
        </span>
        <div class={styles.name}>
          <b>
            <ChildName child={child} among={students} />
          </b>
          {part === 'BUDDY' && <StatusPill tone="info">buddy</StatusPill>}
          {isWithA3 ? (
            !isWithA3Age(child) && <StatusPill tone="info">helps {keeper}</StatusPill>
          ) : (
            <GroupMarks day={day} child={child} />
          )}
        </div>
      </div>
      <div class={styles.controls}>
        {part === 'READER' && (
          <Button
            size="small"
            aria-label={`Make buddy: ${name}`}
            data-testid="buddy-make"
            onClick={() => edit({ type: 'MAKE_BUDDY', id })}
          >
            Make buddy
          </Button>
        )}
        <SelectField
          label={`Move ${name}`}
          labelHidden
          class={styles.move}
          value=""
          options={options}
          data-testid="buddy-move"
          onFocus={list}
          onPointerDown={list}
          onKeyDown={openInsteadOfChoosing}
          onValue={move}
        />
      </div>
    </li>
  );
}

/** On a closed list an arrow or a letter chooses at once, which here would move the child unseen. */
function openInsteadOfChoosing(event: TargetedKeyboardEvent<HTMLSelectElement>): void {
  const list = event.currentTarget;
  const isShortcut = event.ctrlKey || event.altKey || event.metaKey;
  if (isShortcut || !CHOOSING_KEY.test(event.key) || !list.showPicker) return;
  event.preventDefault();
  list.showPicker();
}

function GroupMarks({ day, child }: Pick<BuddyMemberProps, 'day' | 'child'>) {
  return (
    <>
      {day.mentors.has(child.student_id) && (
        <Chip data-track="MENTOR" data-testid="buddy-mentor">
          MENTOR · Book Circle
        </Chip>
      )}
      {child.is_table_captain && <StatusPill>table captain</StatusPill>}
      {day.repeats.has(child.student_id) && (
        <StatusPill tone="careful" data-testid="buddy-repeat">
          3rd week running together
        </StatusPill>
      )}
    </>
  );
}
