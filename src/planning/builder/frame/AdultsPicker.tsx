import { useSignal } from '@preact/signals';
import { countText } from '../../../base/figure-text.ts';
import {
  adultCount,
  adultName,
  chooseAdult,
  isOneAdultDay,
  seatedAdults,
} from '../../../rules/club/sessions/session-adults.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { staffModeChange } from '../../../rules/course/plan/staff-mode-change.ts';
import { SEATS, type Seat } from '../../../rules/model/club-constants.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { mayOpenPath } from '../../../shell/session/permissions.ts';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { Popover } from '../Popover.tsx';
import type { Planner } from '../planner.ts';

const NOT_CHOSEN = 'not-chosen';
const ELSEWHERE = 'elsewhere';

/** Who sits in each seat; with an empty one the plan runs with two adults. */
export function AdultsPicker({ planner, plan }: { planner: Planner; plan: LessonPlan }) {
  const isOpen = useSignal(router.query.get('open') === 'adults');
  const teachers = planner.records.value?.teachers;
  // Without the profiles every seat looks empty, and any choice would store a day of two adults.
  if (!teachers) return null;
  const { session } = planner.day;
  const seated = seatedAdults(plan, session, teachers);
  const filled = adultCount(plan, session, teachers);
  const isAlone = session && isOneAdultDay(plan, plan.staff_mode, session, teachers);
  // The others have their tasks, but the rows go on naming them.
  const isStoodIn = plan.adults?.T1 === null || plan.adults?.T2 === null;
  const isUnchosen = (seat: Seat) => seated[seat] === null && plan.adults?.[seat] === undefined;
  const open = SEATS.find(isUnchosen);
  const isElsewhere = (seat: Seat) =>
    seated[seat] !== null && !teachers.some(({ teacher_id }) => teacher_id === seated[seat]);
  const nameIn = (seat: Seat) => seated[seat] && adultName(seated[seat], session, teachers);
  const stateOf = (seat: Seat) => {
    if (isUnchosen(seat)) return 'not chosen';
    return nameIn(seat) ?? (isElsewhere(seat) ? 'chosen on another device' : 'Not here');
  };
  const choiceIn = (seat: Seat) => {
    if (isUnchosen(seat)) return NOT_CHOSEN;
    return isElsewhere(seat) ? ELSEWHERE : (seated[seat] ?? '');
  };

  const setSeat = (seat: Seat, teacherId: string) => {
    const changed = chooseAdult(plan, seat, teacherId || null, session, teachers);
    if (planner.commitPlan(changed) && changed.staff_mode !== plan.staff_mode) {
      const advice = staffModeChange(plan, changed.staff_mode);
      // The last seat is filled for the first time: nobody was away, so nobody is back.
      const isFirstFull = advice.to === '3_ADULTS' && isUnchosen(seat) && advice.show.length === 0;
      planner.staffAdvice.value = isFirstFull ? null : advice;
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
          value={choiceIn(seat)}
          onValue={id => setSeat(seat, id)}
          options={[
            ...(isUnchosen(seat)
              ? [{ value: NOT_CHOSEN, label: 'Not chosen', disabled: true }]
              : []),
            ...(isElsewhere(seat)
              ? [
                  {
                    value: ELSEWHERE,
                    label: nameIn(seat) ?? 'Chosen on another device',
                    disabled: true,
                  },
                ]
              : []),
            { value: '', label: 'Not here' },
            ...teachers.map(each => ({ value: each.teacher_id, label: each.display_name })),
          ]}
        />
      ))}
      <p class="muted small" data-testid="plan-adults-note">
        {adultsLine(filled, plan)} Who takes which class is set on each row of the schedule.
        {(isAlone || isStoodIn) &&
          ' Where a row names somebody who isn’t here, do what the prompts say.'}
        {isAlone && open && ` Does ${seatLabel(open)} come, too? Choose who it is.`}
      </p>
      {filled === SEATS.length && teachers.length > SEATS.length && (
        <p class="small" data-testid="plan-adults-more">
          More than three come? The others need no seat: they test children or help a group.
        </p>
      )}
      <p class="small" data-testid="plan-adults-missing">
        Somebody not in the lists?{' '}
        {mayOpenPath('/settings/teachers') ? (
          <>
            Add them in{' '}
            <Link
              href={href('/settings/teachers', {
                seat: open,
                plan: session?.class_session_id ?? '',
              })}
            >
              Settings › Teachers
            </Link>
            . Whoever has a seat there gets it in every session.
          </>
        ) : (
          'An admin can add them. Until then, choose the adult whose place they take.'
        )}
      </p>
    </Popover>
  );
}

function adultsLine(filled: number, { staff_mode }: LessonPlan): string {
  if (filled === SEATS.length && staff_mode === '3_ADULTS') return '3 adults today.';
  // Until a seat is chosen, the plan has the mode of its preset, whoever has a profile here.
  return `${countText(filled, 'adult')} today: the plan uses ${staff_mode === '2_ADULTS' ? 2 : 3} adults.`;
}
