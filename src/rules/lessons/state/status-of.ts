/*
 * Gathers the lesson screen's state and content into the one message that its controls receive.
 * The step list is worked out first, since the count, the step's kind, the word to say and the
 * game, writing and drill details all depend on the current step. The function changes nothing and
 * reads no clock: the caller passes the time.
 */
import { classGameStatus } from '../../course/games/class-games/status-of-game.ts';
import { quizPrompt, saidWord } from '../../course/words/trap-state.ts';
import { screenTime } from '../clocks/screen-time.ts';
import type { LessonStatus } from '../messages/lesson-status.ts';
import { storyStageOf } from '../messages/lesson-terms.ts';
import { quizItemsOf } from '../records/quiz-sets.ts';
import { exitLeaves } from './exit-tree.ts';
import type { LessonContent } from './lesson-content.ts';
import type { LessonScreenState } from './lesson-state.ts';
import { readAlongWordCount } from './read-along.ts';
import { currentSteps, type LessonStep, stepAt } from './scene-steps.ts';

/** What the screen tells its controls. Without a time, the running stretch is not in `screen_sec`. */
export function lessonStatusOf(
  state: LessonScreenState,
  content: LessonContent,
  now_ms?: number,
): LessonStatus {
  // Built once and used for both the count and the current step, so the two come from the same
  // list.
  const steps = currentSteps(state, content);
  const step = stepAt(steps, state.step);
  const { game, write, trap } = state;
  const say = wordToSay(state, step);
  // Only these three fields of the stations are passed on.
  const { rotation, clock, minutes } = state.stations;
  // `write` and `trap_quiz` need both the matching step kind and a state for it, as each joins
  // data from the two. `say` is left out altogether when there is no word, rather than sent as
  // null.
  return {
    scene: state.scene,
    step: state.step,
    steps: steps.length,
    step_kind: step.kind,
    follow: state.follow,
    dark: state.dark,
    team: state.team,
    song: state.song.status,
    feedback: state.feedback,
    unit: content.pack?.unit ?? null,
    quiz_item_ids: quizItemsOf(content.pack, state.quiz).map(item => item.quiz_item_id),
    show_scaffolds: state.show_scaffolds,
    focus: state.focus,
    pvr: storyStageOf(step.kind),
    elkonin_blend: state.elkonin?.blend ?? null,
    game: game && classGameStatus(game, step.kind === 'GAME' ? step.round : undefined),
    class_stars: state.class_stars,
    focused_tier: state.focused_tier,
    t4_page: state.t4_page,
    t4_pages: content.t4_pages ?? 0,
    grammar_tag: state.grammar_tag,
    active_word: state.active_word,
    words: readAlongWordCount(step, content, state),
    write:
      step.kind === 'WRITE' && write ? { graphemes: step.graphemes, stopped: write.stopped } : null,
    overlay: state.overlay,
    eye_rest: state.eye_rest !== null,
    screen_sec: now_ms === undefined ? state.screen_sec : screenTime(state, now_ms).total_sec,
    stations: { rotation, clock, minutes },
    exit_leaves: exitLeaves(state, content),
    trap_quiz: step.kind === 'TRAP' && trap ? quizPrompt(step.card, trap) : null,
    ...(say && { say }),
  };
}

/**
 * A word in sound boxes goes first. Otherwise only a pair drill has a word to say: the one of its
 * words that `saidWord` picks for the present trap state.
 */
function wordToSay({ elkonin, trap }: LessonScreenState, step: LessonStep): string | undefined {
  if (elkonin) return elkonin.word;
  const pair = step.kind === 'TRAP' && step.card.kind === 'PAIR' && step.card;
  return pair && trap ? pair.words[saidWord(pair, trap)] : undefined;
}
