import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { LESSON_RECORDS } from '../../content/lessons/lesson-records.ts';
import { listStories } from '../../data/stories/device-stories.ts';
import { lessonRecordFor, unitForWeek } from '../../rules/course/weekly/lesson-units.ts';
import { teamPhonicsWeek } from '../../rules/course/words/phonics-weeks.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';
import type { LessonTeam } from '../../rules/lessons/messages/lesson-terms.ts';
import {
  followTimeline,
  initialLessonState,
  reduceLesson,
} from '../../rules/lessons/reduce-lesson.ts';
import type { LessonContext } from '../../rules/lessons/state/lesson-content.ts';
import type { LessonScreenState } from '../../rules/lessons/state/lesson-state.ts';
import { currentSteps, type LessonStep, stepAt } from '../../rules/lessons/state/scene-steps.ts';
import { lessonStatusOf } from '../../rules/lessons/state/status-of.ts';
import type { TimelinePosition } from '../../rules/lessons/state/timeline-position.ts';
import { teamOfSeat } from '../../rules/media/audio/team-of-seat.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { noteReader } from '../../rules/screen/lesson/note-words.ts';
import { withTimelineAction } from '../../rules/screen/timeline-changes.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import type { OpenedStory, StoryEntry } from '../../rules/stories/story-entry.ts';
import { approvedStories } from '../../rules/stories/story-reviews.ts';
import { router } from '../../shell/routing/router.ts';
import { readScreenFocus } from '../frame/screen-focus.ts';
import type { FollowedSession } from '../frame/use-class-session.ts';
import { useApprovedStory } from '../story/use-approved-story.ts';
import { type LessonWeek, lessonWeek } from './lesson-week.ts';

export type SendCommand = (command: LessonCommand) => void;

/** The lesson as it is drawn now. */
export interface ShownLesson extends LessonWeek {
  readonly state: LessonScreenState;
  readonly steps: readonly LessonStep[];
  readonly step: LessonStep;
  readonly lessonNumber: number | null;
  /** The team has had the last of these lessons. */
  readonly isCourseOver: boolean;
  /** Undefined while it opens. */
  readonly story: OpenedStory | null | undefined;
  readonly stories: readonly StoryEntry[];
  /** Why there are none, when they could not be read. */
  readonly storiesFailure: string | null;
  readonly approved: readonly StoryPack[];
}

export interface Lesson {
  /** Null until everything is read. */
  readonly shown: ShownLesson | null;
  /** The one way in, for keys, buttons and every remote control. It stays the same function. */
  readonly dispatch: SendCommand;
  /** What the controls are told, at the moment of asking. It stays the same function. */
  readonly status: () => LessonStatus | null;
}

/** Holds the one state of the lesson screen, and keeps it in line with the content and the timeline. */
export function useLesson(followed: FollowedSession, timeline: TimelinePosition | null): Lesson {
  const { club, classSession } = followed;
  const held = useSignal<LessonScreenState | null>(null);
  const state = held.value;
  const askedTeam = useMemo(() => router.query.get('team'), []);
  const team = state?.team ?? lessonTeamFor(classSession, askedTeam);
  const week = classSession?.week_number ?? 1;
  const records = {
    UGO: lessonRecordFor(LESSON_RECORDS, club?.config, 'UGO', week),
    ODUM: lessonRecordFor(LESSON_RECORDS, club?.config, 'ODUM', week),
  };

  const { stories, storiesFailure } = useStoryList();
  const reviews = club?.config.story_reviews;
  const approved = useMemo(
    () => approvedStories(stories?.map(({ pack }) => pack) ?? [], reviews),
    [stories, reviews],
  );
  const wantedId = state?.story_id ?? records[team]?.story_id;
  const story = useApprovedStory(
    approved.find(pack => pack.story_id === wantedId)?.story_id ?? null,
  );
  const { content, columns } = useMemo(
    () => lessonWeek(records, team, story?.pack ?? null),
    [records.UGO, records.ODUM, team, story],
  );

  const latest = useRef({ content, timeline, followed });
  latest.current = { content, timeline, followed };
  const context = (): LessonContext => {
    const { content, timeline } = latest.current;
    return { content, timeline, now_ms: Date.now() };
  };

  const isReady =
    followed.isLoaded && stories !== null && (classSession !== null || !followed.isNamed);
  // The first state waits for the story, so that the timeline finds the steps that it names.
  const canFollow = isReady && (state !== null || story !== undefined);
  useLayoutEffect(() => {
    if (!canFollow) return;
    const before = held.peek();
    held.value = before
      ? followTimeline(before, context())
      : initialLessonState(context(), team, readScreenFocus());
  }, [canFollow, content, timeline?.part, timeline?.scene, timeline?.entry, timeline?.cue]);

  const controls = useMemo<Omit<Lesson, 'shown'>>(
    () => ({
      dispatch(command) {
        const before = held.peek();
        if (command.type === 'TIMELINE') {
          const { change } = latest.current.followed;
          void change((stored, actor) => withTimelineAction(stored, command.action, actor));
        } else if (before && isForClass(command, latest.current.followed.childNames)) {
          held.value = reduceLesson(before, command, context());
        }
      },
      status() {
        const now = held.peek();
        return now && lessonStatusOf(now, latest.current.content, Date.now());
      },
    }),
    [],
  );

  // A game's rounds follow from its id and seed alone.
  const steps = useMemo(
    () => state && currentSteps(state, content),
    [content, state?.scene, state?.quiz, state?.game?.id, state?.game?.seed],
  );
  if (!isReady || !state || !steps) return { ...controls, shown: null };
  const step = stepAt(steps, state.step);
  const lessonNumber = unitForWeek(club?.config, team, week)?.lesson_number ?? null;
  const isCourseOver = teamPhonicsWeek(club?.config, team, week).status === 'COMPLETE';
  return {
    ...controls,
    shown: {
      state,
      steps,
      step,
      content,
      columns,
      lessonNumber,
      isCourseOver,
      story,
      stories,
      storiesFailure,
      approved,
    },
  };
}

/** A remote control does not know the children's names. */
function isForClass(command: LessonCommand, childNames: readonly string[]): boolean {
  return command.type !== 'GAME_NOTE' || noteReader(childNames)(command.text);
}

/** The screen has no lesson for the Advanced readers: their adult shows the Fundamental one. */
function lessonTeamFor(classSession: ClassSession | null, asked: string | null): LessonTeam {
  if (asked === 'UGO' || asked === 'ODUM') return asked;
  return teamOfSeat(classSession, 'T1') === 'ODUM' ? 'ODUM' : 'UGO';
}

/** Null until it is read. The lesson goes on without stories that can't be read. */
function useStoryList() {
  const stories = useSignal<readonly StoryEntry[] | null>(null);
  const failure = useSignal<string | null>(null);
  useEffect(() => {
    void listStories()
      .catch((error: unknown) => {
        failure.value = messageOf(error);
        return [];
      })
      .then(list => {
        stories.value = list;
      });
  }, []);
  return { stories: stories.value, storiesFailure: failure.value };
}
