/*
 * Shows the day's reading groups and the children who stay with the keeper, and lets an adult
 * change them. The plan comes in through `day`, and nothing here alters it: each control builds a
 * BuddyEdit and sends it through `change`, which awaits `edit` and then puts the keyboard focus
 * back. Children in both parts are drawn by the same `member` helper, so they share the list of
 * groups they can be moved to. Labels, groups and targets are matched by their position in
 * `plan.groups`.
 */
import { useRef } from 'preact/hooks';
import type { BuddyBooks } from '../../rules/club/buddies/buddy-books.ts';
import type { BuddyDay, BuddyEdit } from '../../rules/club/buddies/buddy-day.ts';
import { groupLabels } from '../../rules/course/buddies/buddy-board.ts';
import { membersOf } from '../../rules/course/buddies/pair-history.ts';
import type { ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { namesById } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { useGrowingCount } from '../../ui/use-growing-count.ts';
import { BuddyMember } from './BuddyMember.tsx';
import styles from './Pairs.module.css';

interface PairsProps {
  day: BuddyDay;
  students: readonly Student[];
  books: BuddyBooks;
  /** With whom the youngest stay. */
  keeper: ScriptAdult;
  /** Whether the big screen shows the groups. */
  isOnScreen: boolean;
  /**
   * Must settle only when the edit is done: `change` looks for the new place of the child after
   * it.
   */
  edit: (edit: BuddyEdit) => Promise<void>;
}

/** Who reads with whom. Every change is saved at once. */
export function Pairs({ day, students, books, keeper, isOnScreen, edit }: PairsProps) {
  const { plan, present, isSaved } = day;
  // Holds the present children only. `member` looks up each id of the plan here without a
  // fallback, so every child in the plan must be among those present.
  const byId = new Map(present.map(child => [child.student_id, child]));
  // Made from all students, not just those present; used for the buddy's name in the targets.
  const names = namesById(students);
  // One count limits both lists, so it must reach the longer one. With 4 groups and 9 children at
  // the keeper it grows towards 9; the slice of the groups then simply ends at 4.
  const drawn = useGrowingCount(Math.max(plan.groups.length, plan.with_a3.length), '');
  const labels = groupLabels(plan.groups.map(group => membersOf(group).length));
  // A group has no id of its own: its buddy's id stands for it, here as the target's value and
  // below as the key and as `ownGroup`.
  const targets = plan.groups.map(({ buddy_id }, index) => ({
    value: buddy_id,
    label: `${labels[index]} (${names.get(buddy_id)})`,
  }));
  const bookOptions = (['B1', 'B2'] as const).map(value => ({
    value,
    label: `${value} · ${books[value].title}`,
  }));

  // The pressed control goes with its child, or goes away: the keyboard follows.
  const place = useRef<HTMLDivElement>(null);
  // Every control goes through here rather than calling `edit` directly, so that the focus is
  // looked after each time.
  async function change(made: BuddyEdit) {
    await edit(made);
    // An edit with an `id` concerns one child: for id "c7" the focus goes to the select inside the
    // element whose data-child is "c7", wherever it is drawn now. SAVE, START_AGAIN and BOOK carry
    // no `id` (BOOK has `buddy_id`), so they fall back to the status pill, which takes focus
    // through its tabIndex of -1. The id is escaped because it may hold characters that would
    // break the selector.
    const next = 'id' in made ? `[data-child="${CSS.escape(made.id)}"] select` : '[role=status]';
    await afterPaint();
    focusIfLost(place.current?.querySelector(next) ?? null);
  }

  // Children with the keeper are drawn without `group`, so their `ownGroup` is undefined. Readers
  // and buddies both get the buddy's id.
  const member = (id: string, role: 'BUDDY' | 'READER' | 'WITH_A3', group?: string) => (
    <BuddyMember
      key={id}
      day={day}
      child={byId.get(id)!}
      students={students}
      part={role}
      targets={targets}
      ownGroup={group}
      keeper={keeper}
      edit={change}
    />
  );
  // Used only once the plan is saved; until then the pill calls it a suggestion, edited or not.
  const savedText = plan.edited ? 'Saved, changed by a teacher' : 'Saved';
  return (
    <div ref={place}>
      <Card
        title="Pairs"
        actions={
          <>
            <StatusPill
              tone={isSaved ? 'good' : 'careful'}
              role="status"
              tabIndex={-1}
              data-testid="buddy-status"
            >
              {isSaved ? savedText : 'Suggested, not saved yet'}
            </StatusPill>
            {!isSaved && (
              <Button
                variant="sun"
                data-testid="buddy-save"
                onClick={() => change({ type: 'SAVE' })}
              >
                Save these pairs
              </Button>
            )}
            <Button
              icon="refresh"
              data-testid="buddy-again"
              onClick={() => change({ type: 'START_AGAIN' })}
            >
              Start again
            </Button>
          </>
        }
      >
        <div class={styles.groups}>
          {plan.groups.slice(0, drawn).map(({ buddy_id, reader_ids, book }, index) => (
            <div
              key={buddy_id}
              role="group"
              aria-label={labels[index]}
              class={styles.group}
              data-testid="buddy-group"
            >
              <div class={styles.head}>
                <b
                  class={styles.seat}
                  title={isOnScreen ? 'Seat on the big screen' : undefined}
                  data-testid="buddy-group-label"
                >
                  {labels[index]}
                </b>
                <SelectField
                  label="Book"
                  beside
                  class={styles.book}
                  value={book}
                  options={bookOptions}
                  data-testid="buddy-book"
                  onValue={chosen => change({ type: 'BOOK', buddy_id, book: chosen })}
                />
              </div>
              <ul class={styles.members}>
                {member(buddy_id, 'BUDDY', buddy_id)}
                {reader_ids.map(id => member(id, 'READER', buddy_id))}
              </ul>
              {reader_ids.length === 0 && (
                <p class={styles.alone}>On their own: move someone in, or move them to {keeper}.</p>
              )}
            </div>
          ))}
        </div>
        <div class={`${styles.group} ${styles.withA3}`} data-testid="buddy-a3">
          <h3>
            With {keeper} ({plan.with_a3.length})
          </h3>
          <p class="muted">
            The little ones (3–6) stay with {keeper}, who watches the room; {keeper} reads with them
            or plays sound games.
          </p>
          {plan.with_a3.length === 0 ? (
            <p>Nobody.</p>
          ) : (
            <ul class={styles.members}>
              {plan.with_a3.slice(0, drawn).map(id => member(id, 'WITH_A3'))}
            </ul>
          )}
        </div>
      </Card>
    </div>
  );
}
