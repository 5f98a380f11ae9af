import { useComputed, useSignal } from '@preact/signals';
import { useMemo, useState } from 'preact/hooks';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Button } from '../../ui/Button.tsx';
import { EmptyState } from '../../ui/EmptyState.tsx';
import { Loading } from '../../ui/Loading.tsx';
import { SearchBox } from '../../ui/SearchBox.tsx';
import { BulkMarks } from './BulkMarks.tsx';
import styles from './CheckIn.module.css';
import { CheckInProgress } from './CheckInProgress.tsx';
import { ClassRows } from './ClassRows.tsx';
import { checkInGroups, childrenByName } from './check-in-groups.ts';
import { CheckInMarks } from './check-in-marks.ts';
import type { ClubDays } from './club-days.ts';
import { NewChildPanel } from './NewChildPanel.tsx';

/** So few children are seen at a glance. */
const SEARCHED_FROM = 9;

export interface CheckInProps {
  club: ClubDays;
  /** Another session needs another panel: give it as the key, too. */
  sessionId: string;
  onEdit: () => void;
}

/** Marks class by class who came to a session and who practised at home. */
export function CheckIn({ club, sessionId, onEdit }: CheckInProps) {
  const [marks] = useState(() => new CheckInMarks(club, sessionId));
  const search = useSignal('');
  const isAdding = useSignal(false);
  const { records } = club;
  const { students = [], teams = [] } = records ?? {};
  const children = useMemo(() => childrenByName(students), [students]);
  const groups = useMemo(
    () => checkInGroups(children, teams, search.value),
    [children, teams, search.value],
  );
  // Read apart from the marks: a tap redraws only what it changes.
  const label = useComputed(() => marks.session && sessionLabel(marks.session)).value;

  if (!records) return <Loading />;
  if (!label) return <EmptyState title="This session is not on this device." />;

  return (
    <section class={styles.panel} aria-labelledby="check-in-title">
      <div class={styles.head}>
        <h2 id="check-in-title">Check-in · {label}</h2>
        <Button size="small" onClick={onEdit}>
          Edit session
        </Button>
      </div>
      <div class={styles.sticky}>
        <CheckInProgress marks={marks} students={children} />
        {children.length >= SEARCHED_FROM && (
          <SearchBox
            label="Find a child"
            value={search.value}
            onValue={text => {
              search.value = text;
            }}
          />
        )}
      </div>
      {marks.failure && <Alert tone="alert">Could not save: {marks.failure}</Alert>}
      <div class={styles.actions}>
        <BulkMarks marks={marks} students={children} />
        {!isAdding.value && signedIn.can('roster.edit') && (
          <Button
            onClick={() => {
              isAdding.value = true;
            }}
          >
            + New child
          </Button>
        )}
      </div>
      {isAdding.value && (
        <NewChildPanel
          club={club}
          students={students}
          onAdded={child => marks.mark([child.student_id], 'P')}
          onClose={() => {
            isAdding.value = false;
          }}
        />
      )}
      {children.length === 0 && (
        <EmptyState title="No children in the club yet. Add the first one with + New child." />
      )}
      {children.length > 0 && groups.length === 0 && (
        <EmptyState title={`No child matches “${search.value.trim()}”.`} />
      )}
      <div class={styles.classes}>
        {groups.map(group => (
          <ClassRows key={group.team?.team_id ?? ''} group={group} marks={marks} />
        ))}
      </div>
    </section>
  );
}
