import { useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { homeStore } from '../../data/home/home-store.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { plansInUse } from '../../rules/home/phone-plans.ts';
import { isKeptOffline } from '../../shell/device.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { OfflineNote } from '../../shell/updates/OfflineNote.tsx';
import { onSeenAgain } from '../../shell/windows/window-return.ts';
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
  const practice = useMemo(() => new DayPractice(homeStore), []);
  /** The children to choose from; null while one is practising. */
  const choice = useSignal<'IN_USE' | 'ALL' | null>(null);
  const isGateOpen = useSignal(false);
  const hasBegun = useRef(false);
  const records = usePlanPage(async plan => {
    const [plans, hasPin, isHintDue] = await Promise.all([
      homeStore.plans(),
      homeStore.hasParentPin(),
      homeStore.installHintPending(),
    ]);
    const inUse = plansInUse(plans, plan);
    if (hasBegun.current) {
      await practice.follow();
    } else {
      hasBegun.current = true;
      const isAsked = inUse.length > 1 && levelPicked.value !== plan.level;
      choice.value = isAsked ? 'IN_USE' : null;
      // The other child may be in another season, so none is loaded before the choice.
      if (!isAsked) void practice.open(plan);
    }
    return { plans, inUse, hasPin, isHintDue };
  });
  useEffect(() => onSeenAgain(records.read), [records]);
  const isPicking = choice.value !== null;
  usePracticeClock(practice, isPicking || isGateOpen.value);
  const isHintDismissed = useSignal(false);
  const wasKeptOffline = useMemo(isKeptOffline, []);

  const { plans = [], inUse = [], hasPin = false, isHintDue = false } = records.value ?? {};
  const day = practice.day.value;
  const isOver = day?.gate === null || practice.isResting.value;

  function pick(plan: HomePlan): void {
    levelPicked.value = plan.level;
    void practice.choose(plan);
    choice.value = null;
  }

  async function openParentView(): Promise<void> {
    // Each link in a message opens a window of its own, and the last one may have been another child's.
    if (day && !isPicking) await homeStore.choosePlan(day.plan.level).catch(() => undefined);
    isGateOpen.value = false;
    parentViewOpen.value = true;
    openRoute('/home/parent');
  }

  const actions = (
    <>
      {plans.length > 1 && !isPicking && (
        <Button
          size="small"
          data-testid="home-switch-level"
          onClick={() => {
            practice.savePending();
            choice.value = 'ALL';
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
          practice.savePending();
          isGateOpen.value = true;
        }}
      >
        Parent gate
      </Button>
    </>
  );

  return (
    <HomeShell actions={actions} track={isPicking ? undefined : day?.plan.level}>
      <h1 class="visually-hidden">Home practice</h1>
      {isPicking ? (
        <LevelPicker plans={choice.value === 'ALL' ? plans : inUse} onPick={pick} />
      ) : day ? (
        <>
          {homeStore.unkept.value ? null : isOver && !wasKeptOffline ? (
            <OfflineNote what="the practice" />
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
          <Practice practice={practice} day={day} plans={plans} />
        </>
      ) : (
        <Opening failure={records.failure ?? practice.loadFailure.value} />
      )}
      {isGateOpen.value && records.value && (
        <ParentGate
          hasPin={hasPin}
          checkPin={pin => homeStore.checkParentPin(pin)}
          onPass={() => void openParentView()}
          onCancel={() => {
            isGateOpen.value = false;
          }}
        />
      )}
    </HomeShell>
  );
}
