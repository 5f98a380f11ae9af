/*
 * Shows how many seats are filled and lets an adult be chosen for each. The plan stores the
 * choices, resolveAdults turns them and the teacher profiles into who sits where, and a pick goes
 * back through setAdults and commitPlan. If the pick alters the staff mode, advice on that change
 * is left in planner.staffAdvice, and the button is marked as pending while it is there.
 */
import { useSignal } from '@preact/signals';
import { countText } from '../../../base/figure-text.ts';
import { resolveAdults, setAdults } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { staffModeChange } from '../../../rules/course/plan/staff-mode-change.ts';
import { SEATS, type Seat } from '../../../rules/model/club-constants.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { Popover } from '../Popover.tsx';
import type { Planner } from '../planner.ts';

/**
 * Stands for no decision yet; its option is disabled, so it can be shown but not picked.
 */
const NOT_CHOSEN = 'not-chosen';

/** Who sits in each seat; with an empty one the plan runs with two adults. */
export function AdultsPicker({ planner, plan }: { planner: Planner; plan: LessonPlan }) {
  // Only the first value comes from the query: a later change of it neither opens nor closes the
  // panel.
  const isOpen = useSignal(router.query.get('open') === 'adults');
  const teachers = planner.records.value?.teachers;
  // Without the profiles every seat looks empty, and any choice would store a day of two adults.
  if (!teachers) return null;
  const seated = resolveAdults(plan, teachers);
  const filled = SEATS.filter(seat => seated[seat] !== null).length;
  // An absent entry means that nobody has decided; a stored null means "Not here". Both can leave
  // the seat empty, so the plan's own entry has to be looked at as well.
  const isUnchosen = (seat: Seat) => seated[seat] === null && plan.adults?.[seat] === undefined;
  const adultIn = (seat: Seat) => teachers.find(({ teacher_id }) => teacher_id === seated[seat]);
  const stateOf = (seat: Seat) =>
    isUnchosen(seat) ? 'not chosen' : (adultIn(seat)?.display_name ?? 'Not here');

  const setSeat = (seat: Seat, teacherId: string) => {
    // "Not here" arrives as an empty text and is stored as null, which keeps it apart from a seat
    // not chosen.
    const changed = setAdults(plan, { ...plan.adults, [seat]: teacherId || null }, teachers);
    // No advice after a refused commit: the old plan, and so its staff mode, still stands.
    if (planner.commitPlan(changed) && changed.staff_mode !== plan.staff_mode) {
      planner.staffAdvice.value = staffModeChange(plan, changed.staff_mode);
    }
  };

  const states = SEATS.map(seat => `${seatLabel(seat)} ${stateOf(seat)}`).join(', ');
  return (
    <Popover
      isOpen={isOpen}
      summary={`Adults ${filled}`}
      button={{
        'aria-label': `Adults this session: ${states}`,
        'data-testid': 'plan-adults',
        'data-count': filled,
        'data-staff-mode': plan.staff_mode,
        'data-pending': planner.staffAdvice.value !== null,
      }}
      label="Adults this session"
      testid="plan-adults-panel"
    >
      {SEATS.map(seat => (
        <SelectField
          key={seat}
          label={`${seatLabel(seat)} this session`}
          data-testid={`plan-adult-${seat}`}
          value={isUnchosen(seat) ? NOT_CHOSEN : (adultIn(seat)?.teacher_id ?? '')}
          onValue={id => setSeat(seat, id)}
          options={[
            ...(isUnchosen(seat)
              ? [{ value: NOT_CHOSEN, label: 'Not chosen', disabled: true }]
              : []),
            { value: '', label: 'Not here' },
            ...teachers.map(each => ({ value: each.teacher_id, label: each.display_name })),
          ]}
        />
      ))}
      <p class="muted small" data-testid="plan-adults-note">
        {filled === SEATS.length
          ? '3 adults today.'
          : `${countText(filled, 'adult')} today: the plan uses 2 adults.`}{' '}
        Who takes which class is set on each row of the schedule.
      </p>
      <Link alone class="tap-link" href={href('/settings/teachers')}>
        Add an adult
      </Link>
    </Popover>
  );
}
