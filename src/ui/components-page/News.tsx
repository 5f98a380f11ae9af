/*
 * Shows the ways in which the screens report something: alerts in their tones, a notice, save
 * states, pills, progress, loading and an empty list. It is a fixed picture without any state. The
 * action buttons have no handler, and closing the notice calls an empty function, so it stays in
 * place.
 */
import { Button } from '../buttons/Button.tsx';
import { Card } from '../layout/Card.tsx';
import { Alert } from '../status/Alert.tsx';
import { EmptyState } from '../status/EmptyState.tsx';
import { Loading } from '../status/Loading.tsx';
import { Notice } from '../status/Notice.tsx';
import { ProgressBar } from '../status/ProgressBar.tsx';
import { SaveState } from '../status/SaveState.tsx';
import { StatusPill } from '../status/StatusPill.tsx';

export function News() {
  // The first progress bar gets 7 of 12, a little over half. The second gets no value at all,
  // which is the case for work whose length isn't known.
  return (
    <Card title="News">
      <Alert>Practice at home starts again after the holidays.</Alert>
      <Alert tone="good" title="12 results came in from Ngozi’s phone." />
      <Alert
        tone="careful"
        title="The last backup is 9 days old."
        actions={<Button>Back up</Button>}
      >
        Save one to the club’s memory stick.
      </Alert>
      <Alert tone="alert" title="This mark was not saved." actions={<Button>Try again</Button>}>
        The device is full. Delete old recordings, then try again.
      </Alert>
      <Notice text="Ada moved to Sunrise." onClose={() => {}} />
      <div class="row">
        <SaveState state="saving" />
        <SaveState state="saved" />
        <SaveState state="failed" />
        <StatusPill tone="info">New</StatusPill>
        <StatusPill tone="careful">2 to assess</StatusPill>
      </div>
      <ProgressBar label="Copying the stories" value={7} max={12} />
      <ProgressBar label="Looking for the phone" />
      <Loading />
      <EmptyState
        icon="students"
        title="No children yet"
        actions={<Button variant="primary">Add a child</Button>}
      >
        Add the first child, or bring the list over from another device.
      </EmptyState>
    </Card>
  );
}
