/*
 * Lets an adult settle the conflicts of a merge preview, with one radio group per conflict and one
 * option per device. The list keeps no state: conflicts, choices and children come in as props,
 * and a pick goes out through `onChoices` as a new map for the parent to pass back. A conflict
 * that nobody touched has no entry there, and `chosenSide` then says which option is shown as
 * selected.
 */
import { groupNameOf } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  type ConflictChoices,
  type ConflictSide,
  chosenSide,
  conflictKey,
  type MergeConflict,
  type StudentConflictField,
} from '../../rules/sync/merge/conflicts.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import styles from './ConflictList.module.css';

/**
 * The order of the options: this device comes first in each group, whichever side is newer.
 */
const SIDES: readonly ConflictSide[] = ['LOCAL', 'INCOMING'];
const DEVICES: Readonly<Record<ConflictSide, string>> = {
  LOCAL: 'This device',
  INCOMING: 'Other device',
};
type ClassNames = ReadonlyMap<string, string>;

/**
 * As a Record over `StudentConflictField`, this stops compiling when a field that can conflict has
 * no text. Each function takes the whole child, so the same ones serve both sides.
 */
const FIELD_TEXTS: Readonly<
  Record<StudentConflictField, (child: Student, classNames: ClassNames) => string>
> = {
  display_name: child => `Name: ${child.display_name}`,
  current_group: child => `Level: ${groupNameOf(child.current_group)?.full ?? 'No level yet'}`,
  team_id: ({ team_id }, classNames) => `Class: ${classNames.get(team_id ?? '') ?? 'No class'}`,
  active: child => `Status: ${child.active ? 'Active' : 'Inactive'}`,
};

interface ConflictListProps {
  conflicts: readonly MergeConflict[];
  choices: ConflictChoices;
  onChoices: (choices: ConflictChoices) => void;
  disabled: boolean;
  childrenById: ReadonlyMap<string, Student>;
  classNames: ClassNames;
}

export function ConflictList(props: ConflictListProps) {
  const { conflicts, childrenById, classNames, choices, onChoices, disabled } = props;
  return (
    <div class={styles.list}>
      <div>
        <h3>Changed differently on two devices</h3>
        <p class="muted">Pick which one to keep. The suggested one is the newer change.</p>
      </div>
      {conflicts.map(conflict => {
        // The key does three jobs: it identifies the row, names the radio group so that two groups
        // do not share one selection, and is the entry in the choices, such as `student:child-1`.
        const key = conflictKey(conflict);
        // A child that this device does not know is named from the incoming record. Only a
        // conflict of fields carries such a record, so one of marks falls back to “a child”.
        const child =
          childrenById.get(conflict.student_id) ??
          (conflict.kind === 'STUDENT_FIELDS' ? conflict.incoming : null);
        return (
          <div key={key} class={styles.conflict}>
            <RadioGroup
              data-testid="conflict"
              name={key}
              label={
                child ? (
                  <b>
                    <ChildName child={child} />
                  </b>
                ) : (
                  'a child'
                )
              }
              hint={
                conflict.kind === 'ASSESSMENT_MARKS' &&
                `The assessment on ${conflict.local.assessed_on} has different taps on the two devices.`
              }
              options={SIDES.map(side => ({
                value: side,
                label: <Version {...{ conflict, side, classNames }} />,
                testid: `conflict-${side.toLowerCase()}`,
              }))}
              value={chosenSide(conflict, choices)}
              onValue={side => onChoices(new Map(choices).set(key, side))}
              disabled={disabled}
            />
          </div>
        );
      })}
    </div>
  );
}

interface VersionProps {
  conflict: MergeConflict;
  side: ConflictSide;
  classNames: ClassNames;
}

function Version({ conflict, side, classNames }: VersionProps) {
  // `kept` is the side the merge suggests. With LOCAL kept, the two labels start “This device
  // (newer):” and “Other device:”.
  const newer = side === conflict.kept ? ' (newer)' : '';
  if (conflict.kind === 'ASSESSMENT_MARKS') return <span>{`${DEVICES[side]}'s taps${newer}`}</span>;
  const child = side === 'LOCAL' ? conflict.local : conflict.incoming;
  return (
    <span>
      <b class={styles.device}>{`${DEVICES[side]}${newer}:`}</b>{' '}
      {conflict.fields.map(field => FIELD_TEXTS[field](child, classNames)).join(' · ')}
    </span>
  );
}
