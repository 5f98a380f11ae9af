/*
 * Chooses between the shelf of approved stories and the reading of one, by the `id` in the route.
 * The list is read first, the named pack is checked for approval, and only then is the story
 * opened and given to `useMirroredReading`. Keys, shell buttons and `ReadingView` all move that
 * one reading, which in turn tells the teacher's window.
 */
import { listStories } from '../../data/stories/device-stories.ts';
import { STEP_HINTS } from '../../rules/course/lesson/screen-calls.ts';
import { titleForClass } from '../../rules/course/story/class-title.ts';
import { storyScreenKey } from '../../rules/screen/story-keys.ts';
import { nextStage } from '../../rules/stories/reading/story-stages.ts';
import { approvedStories } from '../../rules/stories/story-reviews.ts';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import look from '../frame/look.module.css';
import { ScreenNotice } from '../frame/ScreenNotice.tsx';
import { ScreenShell } from '../frame/ScreenShell.tsx';
import { LoadFailure, ScreenLoading } from '../frame/ScreenStatus.tsx';
import { useScreenKeys } from '../frame/screen-keys.ts';
import { ReadingView } from './ReadingView.tsx';
import { StoryShelf } from './StoryShelf.tsx';
import { useApprovedStory } from './use-approved-story.ts';
import { useMirroredReading } from './use-mirrored-reading.ts';

const STAGE_HINTS = {
  PREVIEW: STEP_HINTS.STORY_PREVIEW,
  VIEW: STEP_HINTS.STORY_PAGE,
  REVIEW: STEP_HINTS.STORY_QUESTION,
};

/** Projects an approved story, or offers the approved ones. */
export default function StoryScreen() {
  // A missing and an empty `id` both lead to the shelf.
  const id = router.query.get('id') || null;
  // Read for every story: the player may have moved on to one that was added just now.
  const stories = useRecords(listStories, [id]);
  // Empty while the list loads, so `named` is undefined then too; `body` must look at
  // `stories.value` before it says "not found".
  const packs = stories.value?.map(({ pack }) => pack) ?? [];
  const approved = approvedStories(packs, session.cohort?.config.story_reviews);
  const named = packs.find(({ story_id }) => story_id === id);
  // `includes` compares objects, not ids, so `named` and `approved` must both stem from the same
  // `packs`.
  const isApproved = named !== undefined && approved.includes(named);
  // An unapproved story is passed as null and so is never shown.
  const story = useApprovedStory(isApproved ? id : null);
  const reading = useMirroredReading(story?.pack ?? null);

  useScreenKeys(event => {
    const action = storyScreenKey(event.key);
    // Without a reading, or for a key of no use here, the browser keeps its default.
    if (!reading || !action) return;
    event.preventDefault();
    if (action.type === 'turn') reading.turn(action.delta);
    else reading.setStage(action.stage);
  });

  // The order of the checks matters: each one relies on those before it having passed.
  function body() {
    if (!stories.value) {
      if (stories.failure === null) return <ScreenLoading />;
      return <LoadFailure message={stories.failure} onRetry={stories.read} />;
    }
    if (!id) {
      return (
        <div class={look.page}>
          <h1 class={look.title}>Stories</h1>
          <StoryShelf stories={stories.value} approved={approved} />
        </div>
      );
    }
    if (!named) return <ScreenNotice title="Story not found" />;
    if (!isApproved) {
      return (
        <ScreenNotice title={titleForClass(named.title)}>
          <p data-testid="screen-story-not-approved">
            This story has not been approved for class yet.
          </p>
        </ScreenNotice>
      );
    }
    // The list said approved, yet the story did not open, or the pack that opened is not the
    // approved one. Undefined means that it is still opening.
    if (story === null) {
      return (
        <ScreenNotice title={titleForClass(named.title)}>
          <p role="alert">This story could not be opened. Choose another one.</p>
        </ScreenNotice>
      );
    }
    return story && reading ? <ReadingView story={story} reading={reading} /> : <ScreenLoading />;
  }

  // Only a story found in the list gets a way back to its own page; otherwise the exit leads to
  // all stories.
  const query = named && { id: named.story_id };
  // Spreading a null `reading` adds nothing, so the shell has no stage, hint or turning buttons
  // until a story is open.
  return (
    <ScreenShell
      screen="story"
      exit={query ? href('/story', query) : href('/stories')}
      links={{ story: query }}
      tag={story?.pack.title ?? 'Stories'}
      {...(reading && {
        pvr: reading.place.stage,
        // After the last stage it starts over at the preview.
        onpvr: () => reading.setStage(nextStage(reading.place.stage) ?? 'PREVIEW'),
        hint: STAGE_HINTS[reading.place.stage],
        action: 'READ',
        onprev: () => reading.turn(-1),
        onnext: () => reading.turn(1),
      })}
    >
      {body()}
    </ScreenShell>
  );
}
