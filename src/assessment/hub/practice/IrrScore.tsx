import { useSignal } from '@preact/signals';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { normaliseRoomCode } from '../../../rules/assessment/practice/scoring-practice.ts';
import { router } from '../../../shell/routing/router.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './Practice.module.css';
import { PracticeScoring } from './PracticeScoring.tsx';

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
  if (!placementBundle.ok) {
    return (
      <Alert tone="alert">The scoring rules did not load. Update the app and try again.</Alert>
    );
  }
  if (room.value) return <PracticeScoring room={room.value} bundle={placementBundle.bundle} />;
  return (
    <RoomForm
      asked={asked}
      onRoom={code => {
        room.value = code;
      }}
    />
  );
}

function RoomForm({ asked, onRoom }: { asked: string; onRoom: (code: string) => void }) {
  const typed = useSignal(asked);
  const error = useSignal<string | null>(null);

  function submit(event: Event): void {
    event.preventDefault();
    const code = normaliseRoomCode(typed.value);
    if (code) onRoom(code);
    else error.value = 'The room code is 4 numbers. Ask the lead teacher.';
  }

  return (
    <Card>
      <p>
        The lead teacher reads a practice passage. Everyone scores it on their own device, then you
        compare.
      </p>
      <form class={`form ${styles.roomForm}`} onSubmit={submit}>
        <TextField
          label="Room code"
          value={typed.value}
          error={error.value}
          inputMode="numeric"
          maxLength={9}
          igbo={false}
          data-testid="irr-room"
          onValue={text => {
            typed.value = text;
          }}
        />
        <Button type="submit" variant="primary" data-testid="irr-start-scoring">
          Start scoring
        </Button>
      </form>
    </Card>
  );
}
