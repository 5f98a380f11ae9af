import { localDate } from '../../base/dates.ts';
import { otherDeviceName } from '../../shell/phones/other-device.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import type { OpenRun } from './open-run.ts';
import type { RunDay } from './run-day.ts';
import { leaderName, mayStandIn } from './screen-elsewhere.ts';

/** On a phone, when the battery of the device that leads is empty in the middle of the class. */
export function TakeOver({ day, open }: { day: RunDay; open: OpenRun }) {
  const { session, timeline } = day;
  const plan = timeline.plan ?? timeline.ready;
  const isToday = session.session_date === localDate() && !session.ended_at;
  if (!isToday || !(timeline.run || plan)) return null;

  // In a club of phones no laptop is ever on: asked about one, a helper would take the class over.
  const leader = timeline.run && leaderName(day);
  const other = leader ? `the ${leader}` : otherDeviceName();
  const mayBeAlone = !timeline.run && mayStandIn(day);

  async function takeOver() {
    await open.takeOver(plan);
    focusIfLost(document.querySelector<HTMLElement>('[aria-current="step"]'));
  }
  return (
    <Button
      size="small"
      disabled={open.isSaving}
      data-testid="timeline-take-over"
      onClick={takeOver}
    >
      {mayBeAlone ? 'No big screen today?' : `Is ${other} off?`} Use this phone
    </Button>
  );
}
