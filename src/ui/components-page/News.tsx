import { Alert } from '../Alert.tsx';
import { Button } from '../Button.tsx';
import { Card } from '../Card.tsx';
import { EmptyState } from '../EmptyState.tsx';
import { Loading } from '../Loading.tsx';
import { Notice } from '../Notice.tsx';
import { ProgressBar } from '../ProgressBar.tsx';
import { SaveState } from '../SaveState.tsx';
import { StatusPill } from '../StatusPill.tsx';

export function News() {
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
