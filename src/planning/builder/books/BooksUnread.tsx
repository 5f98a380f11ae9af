import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import type { StoryList } from './story-list.ts';

/** The words to wait by until the device's books are read, or why they could not be. */
export function BooksUnread({ stories, children }: { stories: StoryList; children: string }) {
  const failure = stories.failure.value;
  if (failure === null) return stories.entries ? null : <Loading>{children}</Loading>;
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={() => stories.load()}>
      Try again
    </Button>
  );
  return (
    <Alert tone="alert" data-testid="books-unread" actions={tryAgain}>
      Could not read the books: {failure}
    </Alert>
  );
}
