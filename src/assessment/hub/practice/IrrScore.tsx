/*
 * Gets a scorer from a room code to the marking sheet. The code comes from the route's query or
 * from the form, and either way it passes normaliseRoomCode before the sheet opens.
 */
import { placementBundle } from '../../../content/assessment/placement.ts';
import { normaliseRoomCode } from '../../../rules/assessment/practice/scoring-practice.ts';
import { router } from '../../../shell/routing/router.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { PracticeScoring } from './PracticeScoring.tsx';
import { RoomForm } from './RoomForm.tsx';

/** Where each adult marks the practice reading, on a device of their own. */
export function IrrScore() {
  const asked = router.query.get('room') ?? '';
  return (
    <div class="page page-cards">
      <PageHeader title="Practice scoring" />
      <Room key={asked} asked={asked} />
    </div>
  );
}

function Room({ asked }: { asked: string }) {
  const room = useKeptSignal('room', normaliseRoomCode(asked));
  // Checked before the room, since the sheet cannot work without the bundle's tags and hesitation
  // time.
  if (!placementBundle.ok) {
    return (
      <Alert tone="alert">The scoring rules did not load. Update the app and try again.</Alert>
    );
  }
  // Serves the form and the sheet alike. When the sheet corrects its room, PracticeScoring stays
  // mounted in the same place and only gets a new prop, so its marks survive.
  const enter = (code: string) => {
    room.value = code;
  };
  if (room.value) {
    return <PracticeScoring room={room.value} bundle={placementBundle.bundle} onRoom={enter} />;
  }
  return (
    <Card>
      <p>
        The lead teacher reads a practice passage. Everyone scores it on their own device, then you
        compare.
      </p>
      <RoomForm asked={asked} label="Start scoring" onRoom={enter} />
    </Card>
  );
}
