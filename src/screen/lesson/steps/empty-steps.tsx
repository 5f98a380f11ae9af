import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { KeyCap } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import { ScreenNotice } from '../../frame/ScreenNotice.tsx';
import { StoryShelf, type StoryShelfProps } from '../../story/StoryShelf.tsx';

/* What stands where a scene has nothing of its own to show. */

export function NoPackView({ isCourseOver }: { isCourseOver: boolean }) {
  return (
    <ScreenNotice title="No lesson pack this week" testid="lesson-no-pack">
      {isCourseOver && (
        <p>The weekly phonics lessons are over. For today’s lesson, open Menu › Lumbrel lesson.</p>
      )}
      <p>
        The story, hands-on time and closing still work: press <KeyCap>4</KeyCap>,{' '}
        <KeyCap>3</KeyCap> or <KeyCap>7</KeyCap>.
      </p>
    </ScreenNotice>
  );
}

/** The sound games are made of the spellings that a class has met by now. */
export function NoRoundsView({ name }: { name: string }) {
  return (
    <ScreenNotice title={`${name} needs more letters`} testid="lesson-no-rounds">
      <p>
        We play it when we know some more. Press <KeyCap>G</KeyCap> for another game.
      </p>
    </ScreenNotice>
  );
}

export function StoryPick({ failure, ...shelf }: StoryShelfProps & { failure: string | null }) {
  // The test is against null, so even an empty message counts as a failure. The failure was split
  // from the other props above, so the shelf gets just its own props and is not drawn beside the
  // alert.
  if (failure !== null) {
    return (
      <ScreenNotice title="Could not read the stories" testid="lesson-stories-unread">
        <p role="alert">{failure}</p>
      </ScreenNotice>
    );
  }
  return (
    <div class={look.page} data-testid="lesson-story-pick">
      <div class={look.hosted}>
        <Mascot id="MASCOT_ENYI" size="14vh" />
        <h1 class={look.title}>Choose a story</h1>
      </div>
      <StoryShelf {...shelf} />
    </div>
  );
}
