/*
 * Lets a reader delete one story after a second question in the same card. The first button only
 * sets `isAsking`, which swaps the text for the question. A yes runs the deletion through
 * `useAction`, which supplies the busy state and the failure text. After a success the story list
 * opens; after a no the card returns to its first state.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { markPlace, replaceRoute } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { deleteStory } from './story-decisions.ts';

interface DeleteStoryCardProps {
  pack: StoryPack;
  /** Says which sessions lose their picture book. */
  planned: string | null;
}

export function DeleteStoryCard({ pack, planned }: DeleteStoryCardProps) {
  const isAsking = useSignal(false);
  // `failure` is drawn only while the question is open, so answering no also hides the message of
  // a failed attempt.
  const { run, isBusy, failure } = useAction();
  const place = useRef<HTMLDivElement>(null);

  const remove = () =>
    run('delete', async () => {
      // Taken before the wait, because the reader may have gone elsewhere by the time the deletion
      // ends. Without the check below, the jump to the list would pull them away from the page
      // they opened meanwhile.
      const isStillHere = markPlace();
      await deleteStory(pack);
      if (isStillHere()) replaceRoute('/stories');
    });

  // The pressed button disappears together with the question, and the keyboard focus would be lost
  // with it. The `div` around both states stays, and `tabIndex={-1}` lets it take the focus.
  function keep() {
    isAsking.value = false;
    place.current?.focus({ preventScroll: true });
  }

  return (
    <Card title="Delete this story" data-testid="story-delete">
      {isAsking.value && failure && <Alert tone="alert">{failure}</Alert>}
      <div ref={place} tabIndex={-1}>
        {isAsking.value ? (
          <InlineQuestion
            label="Delete this story"
            confirm={isBusy ? 'Deleting…' : 'Yes, delete this story'}
            danger
            busy={isBusy}
            onConfirm={remove}
            onClose={keep}
          >
            <p>Delete “{pack.title}” from this device?</p>
            {planned && <p>{planned}</p>}
            <p class="muted">
              The pages and pictures are removed. Other devices keep their own copy.
            </p>
          </InlineQuestion>
        ) : (
          <div class="form">
            <p>
              This story was added on this device. Delete it if it is not needed: you can add the
              file again later.
            </p>
            <Button variant="danger" icon="delete" onClick={() => (isAsking.value = true)}>
              Delete this story
            </Button>
          </div>
        )}
      </div>
    </Card>
  );
}
