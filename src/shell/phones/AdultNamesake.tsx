/*
 * Warns an adult on a following device that another seat carries the same name, because the pages
 * here then show that other adult's children and tasks. The signed-in teacher is looked up in the
 * device's list, and that entry is used to find the namesake's seat in the shown session.
 */
import { seatOfNamesake } from '../../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { type DeviceInClub, followsAnotherDevice, otherDeviceName } from './other-device.ts';

interface Props {
  device: DeviceInClub;
  shown: ClassSession;
}

/** Adults are known again by their names: another Grace would test the children of the laptop's Grace once more. */
export function AdultNamesake({ device, shown }: Props) {
  const own = device.teachers.find(({ teacher_id }) => teacher_id === session.teacher?.teacher_id);
  // With nobody signed in, or a teacher whom the device's list lacks, `own` is undefined and so is
  // `seat`; the return below then ends it before `own` is destructured.
  const seat = own && seatOfNamesake(shown, own, device.teachers);
  if (!seat || !followsAnotherDevice(device)) return null;
  const { display_name: name } = own;
  const settings = <Link href={href('/settings/teachers')}>Settings › Teachers</Link>;
  return (
    <Alert
      tone="careful"
      title={`Are you ${seatLabel(seat)} · ${name}?`}
      data-testid="adult-namesake"
    >
      {seatLabel(seat)} on {otherDeviceName()} is called {name}, too, so you see that adult’s
      children and tasks here. If it is you, choose the seat {seatLabel(seat)} in {settings}. If
      not, add your family name there.
    </Alert>
  );
}
