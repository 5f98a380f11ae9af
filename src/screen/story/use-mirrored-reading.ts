import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { ScreenSendGuard, type StoryMessage } from '../../rules/screen/screen-message.ts';
import { clampPage } from '../../rules/screen/story-keys.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import type { StoryStage } from '../../rules/stories/reading/story-stages.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { onScreenMessage, postScreenMessage } from '../../shell/windows/screen-channel.ts';

export interface MirroredReading {
  readonly place: StoryMessage;
  /** The question that is shown; it is not sent to the teacher's window. */
  readonly question: number;
  setStage(stage: StoryStage): void;
  turn(delta: 1 | -1): void;
}

/** Where the reading of the shown story stands, in step with the player in the teacher's window. */
export function useMirroredReading(pack: StoryPack | null): MirroredReading | null {
  const place = useSignal<StoryMessage | null>(null);
  const question = useSignal(0);
  const guard = useMemo(() => new ScreenSendGuard(), []);
  /** What the player said of a story that is not open here yet. */
  const pending = useRef<StoryMessage | null>(null);
  const shown = useRef(pack);
  shown.current = pack;

  function move(next: StoryMessage) {
    place.value = next;
    if (guard.shouldSend(next)) postScreenMessage(next);
  }

  /** The guard hears of the message first, so that following it is not echoed to its sender. */
  function follow(message: StoryMessage, { pages }: StoryPack) {
    guard.receive(message);
    move({ ...message, page: clampPage(message.page, 0, pages.length + 1) });
  }

  useEffect(() => {
    const stop = onScreenMessage(message => {
      if (message.kind !== 'story') return;
      if (message.story_id === shown.current?.story_id) return follow(message, shown.current);
      pending.current = message;
      openRoute('/screen/story', { id: message.story_id });
    });
    postScreenMessage({ kind: 'hello', screen: 'story' });
    return stop;
  }, []);

  useLayoutEffect(() => {
    if (!pack) return;
    const { story_id } = pack;
    const isNew = place.value?.story_id !== story_id;
    if (isNew) question.value = 0;
    if (pending.current?.story_id === story_id) follow(pending.current, pack);
    else if (isNew)
      follow({ kind: 'story', story_id, stage: 'PREVIEW', page: 0, anchors: [] }, pack);
    pending.current = null;
  }, [pack]);

  const at = place.value;
  if (!pack || at?.story_id !== pack.story_id) return null;
  return {
    place: at,
    question: question.value,
    setStage: stage => move({ ...at, stage }),
    turn(delta) {
      if (at.stage === 'VIEW') {
        move({ ...at, page: clampPage(at.page, delta, pack.pages.length + 1) });
      } else if (at.stage === 'REVIEW') {
        question.value = clampPage(question.value, delta, pack.review_stage.questions.length);
      }
    },
  };
}
