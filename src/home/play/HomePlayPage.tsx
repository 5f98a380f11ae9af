/*
 * Runs the child's practice page: it loads the plans, lets the child choose when there are
 * several, and hands the day to `Practice`. `DayPractice` holds the day and its progress; the
 * signals here only decide what is shown over or instead of it. Before the picker or the gate
 * opens, pending progress is saved. `levelPicked` and `parentViewOpen` live outside the page, so
 * they outlast it when the route changes.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { homeStore } from '../../data/home/home-store.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { isKeptOffline } from '../../shell/device.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { OfflineNote } from '../../shell/updates/OfflineNote.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { HomeShell } from '../family/HomeShell.tsx';
import { Opening } from '../family/Opening.tsx';
import { usePlanPage } from '../family/use-plan-page.ts';
import { levelPicked, parentViewOpen } from '../family/visit.ts';
import { ParentGate } from '../parent/ParentGate.tsx';
import { DayPractice } from './day-practice.ts';
import { InstallHint } from './InstallHint.tsx';
import { LevelPicker } from './LevelPicker.tsx';
import { Practice } from './Practice.tsx';
import { usePracticeClock } from './use-practice-clock.ts';

/** The page that the child holds. */
export function HomePlayPage() {
  // One object for as long as the page is mounted. A new one at each drawing would lose the open
  // day.
  const practice = useMemo(() => new DayPractice(homeStore), []);
  const isPicking = useSignal(false);
  const isGateOpen = useSignal(false);
  const records = usePlanPage(async plan => {
    const [plans, hasPin, isHintDue] = await Promise.all([
      homeStore.plans(),
      homeStore.hasParentPin(),
      homeStore.installHintPending(),
    ]);
    // Asks only when there are several plans and none was picked yet. After a return from the
    // parent view the child isn't asked again.
    isPicking.value = plans.length > 1 && !levelPicked.value;
    // The other child may be in another season, so none is loaded before the choice.
    if (!isPicking.value) void practice.open(plan);
    return { plans, hasPin, isHintDue };
  });
  // The clock is told when the picker or the gate is open, since the child isn't practising then.
  usePracticeClock(practice, isPicking.value || isGateOpen.value);
  const isHintDismissed = useSignal(false);
  // Read once, so the value stays as it was when the page opened, even if the device changes
  // during the visit.
  const wasKeptOffline = useMemo(isKeptOffline, []);

  // Until the records are there, the defaults hide the switch button and the hint. The gate waits
  // for the records themselves, so it never takes the default for a missing PIN.
  const { plans = [], hasPin = false, isHintDue = false } = records.value ?? {};
  const day = practice.day.value;
  // Only a loaded day can have a null `gate`; without a day the comparison is with undefined and
  // gives false.
  const isOver = day?.gate === null || practice.isResting.value;

  function pick(plan: HomePlan): void {
    // Set first, so that a later reading of the records doesn't bring the picker back.
    levelPicked.value = true;
    void practice.choose(plan);
    isPicking.value = false;
  }

  const actions = (
    <>
      {plans.length > 1 && !isPicking.value && (
        <Button
          size="small"
          data-testid="home-switch-level"
          onClick={() => {
            // The child may pick another plan next, so the progress of this one is saved before
            // that.
            practice.savePending();
            isPicking.value = true;
          }}
        >
          Switch
        </Button>
      )}
      <Button
        size="small"
        icon="lock"
        data-testid="home-parent-gate"
        onClick={() => {
          // Passing the gate leads away from this page, so progress is saved before it opens.
          practice.savePending();
          isGateOpen.value = true;
        }}
      >
        Parent gate
      </Button>
    </>
  );

  return (
    <HomeShell actions={actions} track={isPicking.value ? undefined : day?.plan.level}>
      <h1 class="visually-hidden">Home practice</h1>
      {isPicking.value ? (
        <LevelPicker plans={plans} onPick={pick} />
      ) : day ? (
        <>
          {isOver && !wasKeptOffline ? (
            <OfflineNote />
          ) : (
            isHintDue &&
            !isHintDismissed.value && (
              <InstallHint
                onDismiss={() => {
                  isHintDismissed.value = true;
                  // If this is not saved, the hint merely comes once more.
                  homeStore.dismissInstallHint().catch(() => undefined);
                }}
              />
            )
          )}
          <Practice practice={practice} day={day} />
        </>
      ) : (
        <Opening failure={records.failure ?? practice.loadFailure.value} />
      )}
      {isGateOpen.value && records.value && (
        <ParentGate
          hasPin={hasPin}
          checkPin={pin => homeStore.checkParentPin(pin)}
          onPass={() => {
            isGateOpen.value = false;
            // Has to be set before the route changes, or the parent page would show its own gate
            // and ask a second time.
            parentViewOpen.value = true;
            openRoute('/home/parent');
          }}
          onCancel={() => {
            isGateOpen.value = false;
          }}
        />
      )}
    </HomeShell>
  );
}
