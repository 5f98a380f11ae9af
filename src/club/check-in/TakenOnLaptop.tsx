import { useState } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import type { ClubDayRecords } from '../../data/club/club-days.ts';
import { isOwnSession } from '../../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { laptopListTime } from '../../shell/phones/helper-address.ts';
import { GetTheList } from '../../shell/phones/NewerList.tsx';
import {
  deviceInClub,
  isPhoneBeside,
  lacksCheckIn,
  otherDeviceName,
} from '../../shell/phones/other-device.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/**
 * On a helper's phone that has not heard of today's check-in: after one late child all others are unmarked there, and
 * “Everyone else present” would check in those who stayed away, on the laptop, too.
 */
export function TakenOnLaptop({ session, days }: { session: ClassSession; days: ClubDayRecords }) {
  // Nothing may move the rows under a hand that marks.
  const [isShown] = useState(() => {
    const device = signedIn.cohort && deviceInClub(signedIn.cohort, days);
    if (!device || session.session_date !== localDate() || !isPhoneBeside(device)) return false;
    // Made here for a day without the laptop, which has not heard of it.
    const isOnlyHere =
      isOwnSession(session, device.deviceId, device.teachers) &&
      session.created_at > laptopListTime.read();
    return !isOnlyHere && lacksCheckIn(device, session, days.students);
  });
  if (!isShown) return null;
  return (
    <Alert tone="careful" actions={<GetTheList />} data-testid="taken-on-laptop">
      Was the check-in taken on {otherDeviceName()}? If so, get its list before you mark anybody
      here.
    </Alert>
  );
}
