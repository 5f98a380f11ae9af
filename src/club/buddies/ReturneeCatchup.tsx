/*
 * Lists the children who are back after being away, with today's helper and what they can catch up
 * on, and lets an adult overrule that status. The rows come from `returneeRows`; children whom an
 * adult has marked as no returnee are gathered separately, so that the mark can be taken back.
 * Both buttons go through `mark`, which passes the choice to `onMark` and then keeps the keyboard
 * focus in the list. Without `onMark` the card is read-only.
 */
import { useMemo, useRef } from 'preact/hooks';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { type ReturneeFacts, returneeRows } from '../../rules/club/buddies/returnee-rows.ts';
import type { BuddyHelper } from '../../rules/course/buddies/returnee-helpers.ts';
import { RETURNEE_MEANING, returneeStatus } from '../../rules/course/buddies/returnees.ts';
import type { ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { namesById } from '../../rules/model/child-names.ts';
import { TRACK_NAMES } from '../../rules/model/tracks.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dotted } from '../../ui/Dotted.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Icon } from '../../ui/Icon.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './ReturneeCatchup.module.css';

/**
 * BUDDY and A3 end in a space because a name follows them in the row. The other two are complete
 * as they stand.
 */
const PLACES: Readonly<Record<BuddyHelper['kind'], string>> = {
  BUDDY: 'with buddy ',
  LEADS: 'is a buddy today',
  A3: 'with ',
  NONE: 'not on the buddy list',
};

/**
 * Whatever is not `keeper` or `onMark` is handed whole to `returneeRows`, so a new field in
 * ReturneeFacts reaches it by itself. The memo below lists its fields by name and has to be
 * extended by hand.
 */
interface ReturneeCatchupProps extends ReturneeFacts {
  /** With whom the youngest stay. */
  keeper: ScriptAdult;
  /** An adult knows better than the attendance. */
  onMark?: (studentId: string, isReturnee: boolean) => Promise<void>;
}

/** For the adults only; nothing at all when nobody is back after a week away. */
export function ReturneeCatchup({ keeper, onMark, ...facts }: ReturneeCatchupProps) {
  // Taken apart for the memo: `facts` is a new object on every render, so depending on it would
  // work out the rows each time.
  const { current, students, sessions, teams, config } = facts;
  // Takes the focus after a mark; the list's tabIndex of -1 makes that possible.
  const list = useRef<HTMLUListElement>(null);
  const rows = useMemo(
    () => returneeRows(facts, seasonRegistry),
    [current, students, sessions, teams, config],
  );
  // Compares with `false` on purpose: a record without a returnee mark has not been overruled.
  const overruled = current.attendance_records.filter(
    ({ student_id: id, returnee }) =>
      returnee === false && returneeStatus(id, current, sessions).manual,
  );
  // An overruled child keeps the card open if it can still be restored. With no rows, one
  // overruled child and `onMark` given, the card reads "Returnees (0)" and offers "Returnee after
  // all". Returning nothing there would leave no way back. The hooks stand above this line because
  // they must run on every render.
  if (rows.length === 0 && (!onMark || overruled.length === 0)) return null;
  // The pressed button goes away with its row, so the focus moves to the list, after the save and
  // the repaint. If the whole card has gone, the ref is null.
  const mark = async (id: string, isReturnee: boolean) => {
    await onMark?.(id, isReturnee);
    await afterPaint();
    focusIfLost(list.current);
  };
  const names = namesById(students);
  // The pairs may come from a device that knows more children.
  const nameOf = (id: string) => names.get(id) ?? 'A child not on this device';
  return (
    <Card
      title={
        <Dotted
          parts={[
            <>
              <Icon name="undo" /> Returnees ({rows.length})
            </>,
            RETURNEE_MEANING,
          ]}
        />
      }
      class={styles.panel}
      data-testid="returnee-catchup"
    >
      <p class="muted">Teacher only: the big screen never shows who was away.</p>
      <ul ref={list} tabIndex={-1} class={styles.rows}>
        {rows.map(({ student_id, track, helper, text }) => (
          <li key={student_id} class={styles.row} data-track={track} data-testid="returnee-row">
            <p>
              <b>{nameOf(student_id)}</b> ({TRACK_NAMES[track]}) ·{' '}
              <span data-testid="returnee-helper">
                {PLACES[helper.kind]}
                {helper.kind === 'BUDDY' && <b>{nameOf(helper.buddy_id)}</b>}
                {helper.kind === 'A3' && keeper}
              </span>
            </p>
            {text?.sounds && <p data-testid="returnee-sounds">{text.sounds}</p>}
            {text?.words && <p data-testid="returnee-words">{text.words}</p>}
            <p class="muted small">{text?.how ?? 'No lesson last week to catch up on.'}</p>
            {onMark && (
              <Button
                size="small"
                aria-label={`Not a returnee: ${nameOf(student_id)}`}
                onClick={() => mark(student_id, false)}
              >
                Not a returnee
              </Button>
            )}
          </li>
        ))}
        {onMark &&
          overruled.map(({ student_id }) => (
            <li key={student_id} class={styles.row} data-testid="returnee-overruled">
              <p>
                <b>{nameOf(student_id)}</b> · not a returnee today
              </p>
              <Button
                size="small"
                aria-label={`Returnee after all: ${nameOf(student_id)}`}
                onClick={() => mark(student_id, true)}
              >
                Returnee after all
              </Button>
            </li>
          ))}
      </ul>
    </Card>
  );
}
