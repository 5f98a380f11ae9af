/*
 * Chooses the view for the current step by its `kind` and feeds it from the shown lesson. `state`
 * carries what changes during a step, such as the game, the song or the active word, while
 * `content` and `story` carry the material. What the class does in a view returns through `send`,
 * and the changed state arrives with the next render. Several steps need a piece of state or
 * material that may be absent, and they draw nothing until it is there.
 */
import { Mascot } from '../../media/mascots/Mascot.tsx';
import type { BandRow } from '../../rules/club/classes/band-rows.ts';
import { gameDef } from '../../rules/course/games/class-games/class-game-rounds.ts';
import type { LessonModule } from '../../rules/course/plan/fixed-pacings.ts';
import { phonemeOf } from '../../rules/course/words/phonemes.ts';
import { trapKey } from '../../rules/course/words/trap-state.ts';
import { exitLeaves } from '../../rules/lessons/state/exit-tree.ts';
import type { LessonStep } from '../../rules/lessons/state/scene-steps.ts';
import type { AnchorCategory } from '../../rules/stories/reading/story-stages.ts';
import { KeyLine } from '../frame/KeyLine.tsx';
import look from '../frame/look.module.css';
import { ScreenLoading } from '../frame/ScreenStatus.tsx';
import { StoryPageView, StoryPreview, StoryTalk } from '../story/story-views.tsx';
import { LessonGameView } from './games/LessonGameView.tsx';
import { LevelColumns } from './hands-on/LevelColumns.tsx';
import { StationBoard } from './hands-on/StationBoard.tsx';
import { ExitTree } from './routines/ExitTree.tsx';
import { SoundBoxesStep } from './sound-boxes/SoundBoxesStep.tsx';
import { ClosingView } from './steps/ClosingView.tsx';
import { NoPackView, NoRoundsView, StoryPick } from './steps/empty-steps.tsx';
import { SongView } from './steps/SongView.tsx';
import { SoundCard } from './steps/SoundCard.tsx';
import { StoryPanelView } from './steps/StoryPanelView.tsx';
import { QuizView, TrickyWord } from './steps/spoken-steps.tsx';
import { WritingView } from './steps/WritingView.tsx';
import { TrapCard } from './traps/TrapCard.tsx';
import type { SendCommand, ShownLesson } from './use-lesson.ts';

/**
 * Only these two modules have a heading of their own; a song in another scene falls back to
 * "Action song".
 */
const SONG_HEADINGS: Partial<Record<LessonModule, string>> = {
  MOD_WARMUP: 'Warm-up song',
  MOVEMENT_BREAK: 'Stand up and move!',
};

/**
 * One set for the whole module, so the story page receives the same object on every render.
 */
const NO_GRAMMAR: ReadonlySet<AnchorCategory> = new Set();

interface StepViewProps {
  shown: ShownLesson;
  /** The step that a lesson opens with is drawn by `LessonBody`, which does not wait for these views. */
  step: Exclude<LessonStep, { kind: 'MOUTH' }>;
  /**
   * Used by the hands-on columns and the station board.
   */
  bandRows: readonly BandRow[];
  /**
   * Passed on to the game view alone.
   */
  childNames: readonly string[];
  send: SendCommand;
}

/** The view of the current step. The views change nothing: they only send commands. */
export function StepView({ shown, step, bandRows, childNames, send }: StepViewProps) {
  // `story` being undefined means that it is still loading, which only the `STORY_PICK` step shows
  // as such.
  const { state, steps, content, story } = shown;
  const { pack } = content;
  // Without a pack, or with a pack that names no host, this mascot stands in.
  const host = pack?.host ?? 'MASCOT_DEZ';
  const marks = state.show_scaffolds;

  // There is no default case: a new step kind draws nothing until it gets a case here. Each case
  // also narrows `step`, which makes fields such as `step.index` available.
  switch (step.kind) {
    // Two situations end here. In the quiz scene with a game chosen, the game has no rounds to
    // play; otherwise the week's pack is what is lacking.
    case 'NO_PACK':
      return state.scene === 'MOD_GAME_QUIZ' && state.game ? (
        <NoRoundsView name={gameDef(state.game.id).name} />
      ) : (
        <NoPackView isCourseOver={shown.isCourseOver} />
      );
    // The warm-up keeps its fixed mascot even when the pack names another host. When the song
    // ends, the view sends `play: false`, so that the state stops counting it as playing.
    case 'SONG':
      return (
        <SongView
          step={step}
          playback={state.song}
          host={state.scene === 'MOD_WARMUP' ? 'MASCOT_DEZ' : host}
          heading={SONG_HEADINGS[state.scene] ?? 'Action song'}
          onEnd={() => send({ type: 'SONG', play: false })}
        />
      );
    // A missing pack or an index past the last panel both give undefined, and nothing is drawn.
    case 'PANEL': {
      const panel = pack?.mini_story.panels[step.index];
      return panel && <StoryPanelView panel={panel} host={host} activeWord={state.active_word} />;
    }
    // The key makes a new sound mount a new card, so nothing held inside the old card carries
    // over.
    case 'SOUND': {
      const phoneme = phonemeOf(step.phoneme_id);
      return phoneme && <SoundCard key={phoneme.id} phoneme={phoneme} />;
    }
    // Two steps of this kind can follow each other. The step number as key then mounts fresh boxes
    // instead of reusing those of the previous word.
    case 'ELKONIN':
      return (
        state.elkonin && (
          <SoundBoxesStep key={state.step} boxes={state.elkonin} marks={marks} send={send} />
        )
      );
    case 'TRICKY':
      return <TrickyWord word={step.word} trickyIndices={step.tricky_indices} marks={marks} />;
    // Keyed by the card and not by the step number, so the view is kept for as long as the card's
    // key stays the same.
    case 'TRAP':
      return (
        state.trap && (
          <TrapCard
            key={trapKey(step.card)}
            card={step.card}
            drill={state.trap}
            marks={marks}
            send={send}
          />
        )
      );
    case 'WRITE':
      return (
        state.write && (
          <WritingView
            key={state.step}
            graphemes={step.graphemes}
            content={content}
            write={state.write}
          />
        )
      );
    // This step kind shows the hands-on columns. It is separate from `state.dark`, which
    // `LessonScreen` passes to the frame.
    case 'DARK':
      return (
        <div class={look.page} data-testid="lesson-hands-on">
          <LevelColumns
            board={shown.columns}
            view={state}
            bandRows={bandRows}
            onGrammar={tag => send({ type: 'GRAMMAR', tag })}
          />
        </div>
      );
    case 'STATIONS':
      return (
        <div class={look.page} data-testid="lesson-stations">
          <StationBoard stations={state.stations} bandRows={bandRows} />
        </div>
      );
    // Only undefined counts as loading. With any other value the pick list appears, together with
    // a failure if there was one.
    case 'STORY_PICK':
      if (story === undefined) return <ScreenLoading />;
      return (
        <StoryPick
          failure={shown.storiesFailure}
          stories={shown.stories}
          approved={shown.approved}
          onPick={story_id => send({ type: 'STORY', story_id })}
        />
      );
    case 'STORY_PREVIEW': {
      const enyi = <Mascot id="MASCOT_ENYI" state="SPEAK" size="16vh" />;
      return story && <StoryPreview story={story} host={enyi} testid="lesson-story-preview" />;
    }
    // The empty set leaves every grammar category inactive on this page; only the active word is
    // passed on from the state.
    case 'STORY_PAGE':
      return (
        story && (
          <StoryPageView
            story={story}
            pageIndex={step.page}
            active={NO_GRAMMAR}
            pointer
            activeWord={state.active_word}
          />
        )
      );
    case 'STORY_QUESTION':
      return (
        story && (
          <div class={look.page} data-testid="lesson-story-question">
            <StoryTalk question={story.pack.review_stage.questions[step.index]} />
          </div>
        )
      );
    // `of` is the length of the whole step list: with five steps the view gets 5, whatever `index`
    // is.
    case 'QUIZ':
      return (
        <QuizView item={step.item} index={step.index} of={steps.length} feedback={state.feedback} />
      );
    // The round comes from the step and the progress from `state.game`, so both have to belong to
    // the same game.
    case 'GAME':
      return (
        state.game && (
          <LessonGameView
            round={step.round}
            game={state.game}
            stars={state.class_stars}
            marks={marks}
            childNames={childNames}
            send={send}
          />
        )
      );
    case 'CLOSING':
      return <ClosingView closing={pack?.closing} />;
    // The leaves are worked out again on each render from the state. The hints only name the keys;
    // nothing here listens for them.
    case 'EXIT_TREE':
      return (
        <div class={look.page} data-testid="lesson-exit-tree">
          <ExitTree leaves={exitLeaves(state, content)} />
          <KeyLine
            hints={[
              ['Space', 'one more leaf'],
              ['-', 'one leaf less'],
            ]}
          />
        </div>
      );
  }
}
