/*
 * Draws the lesson's rows in the menu: where the class is, a button for each part and tool, and
 * the keys that do the same. Everything shown is derived from the `ShownLesson` passed in, and
 * each button only sends a command. The pressed and current marks thus change when the lesson's
 * state does, not when a button is clicked.
 */
import type { ComponentChildren } from 'preact';
import { type BandRow, bandClassNames } from '../../rules/club/classes/band-rows.ts';
import { ATTENTION_CALL } from '../../rules/course/games/class-games/game-cues.ts';
import { LESSON_MODULES } from '../../rules/course/plan/fixed-pacings.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import {
  isLevelColumnsStep,
  SCENE_KEYS,
  SCENE_LABELS,
} from '../../rules/lessons/messages/lesson-terms.ts';
import { KeyCap, type KeyHint, KeyLine } from '../frame/KeyLine.tsx';
import frame from '../frame/ScreenShell.module.css';
import styles from './LessonMenu.module.css';
import type { SendCommand, ShownLesson } from './use-lesson.ts';

/**
 * Printed as hints only; a change here moves no key.
 */
const LESSON_KEYS: readonly KeyHint[] = [
  ['← →', 'step'],
  ['P', 'pause the timer'],
  ['Shift+P', 'one more minute'],
  ['Z', 'eye rest'],
  ['I', 'class call'],
];

/**
 * Shown under the general keys, and only while the step is one with level columns.
 */
const COLUMN_KEYS: readonly KeyHint[] = [
  ['Q W E', 'make column 1 / 2 / 3 big'],
  ['← →', 'story page in column 3'],
  ['N V', 'nouns / verbs'],
  ['Space', 'read along'],
  ['O', 'station board'],
];

interface LessonMenuProps {
  shown: ShownLesson;
  bandRows: readonly BandRow[];
  send: SendCommand;
}

/** The lesson's part of the frame's menu. */
export function LessonMenu({ shown, bandRows, send }: LessonMenuProps) {
  const { state, steps, step, content, lessonNumber } = shown;
  // A game can stay set while another part is on the screen, so both are asked. Otherwise the
  // heading would say “Class game” over, say, the closing.
  const isGame = state.scene === 'MOD_GAME_QUIZ' && state.game !== null;
  // Parts that don't apply come out as false, null, undefined or empty and are filtered away.
  // Steps count from 0 inside and from 1 here: step 0 of 3 reads “step 1 of 3”, and a part with a
  // single step says nothing about it.
  const details = [
    steps.length > 1 && `step ${state.step + 1} of ${steps.length}`,
    lessonNumber !== null && `Lesson ${lessonNumber}`,
    content.pack?.title,
    bandClassNames(bandRows, state.team),
  ].filter(Boolean);

  // The key cap is also the list key, so no two entries may share one. `marks` are spread before
  // `onClick`, so they can't replace the command.
  const entry = (key: string, words: ComponentChildren, command: LessonCommand, marks: object) => (
    <li key={key}>
      <button type="button" class={frame.control} {...marks} onClick={() => send(command)}>
        <KeyCap>{key}</KeyCap> {words}
      </button>
    </li>
  );
  // Takes its state from the lesson, so the button is also right when a key or another window made
  // the change.
  const toggle = (testid: string, isOn: boolean) => ({
    'data-testid': testid,
    'aria-pressed': isOn,
  });

  // The game button is pressed whenever a game is set, also behind another part, while the station
  // button goes by the step on the screen.
  return (
    <div class={styles.part}>
      <div class={styles.scene} data-testid="lesson-scene">
        <p>
          <b>{isGame ? 'Class game' : SCENE_LABELS[state.scene]}</b>
          {details.map(detail => ` · ${detail}`)}
        </p>
        <p>{state.follow ? 'Following the class' : 'Chosen by the teacher'}</p>
      </div>
      <ul class={frame.menuRow} aria-label="Lesson parts">
        {LESSON_MODULES.map(scene =>
          entry(
            SCENE_KEYS[scene],
            SCENE_LABELS[scene],
            { type: 'SCENE', scene },
            {
              'data-testid': `menu-scene-${SCENE_KEYS[scene]}`,
              'aria-current': scene === state.scene ? 'step' : undefined,
            },
          ),
        )}
        {entry('G', 'Game', { type: 'GAME_CYCLE' }, toggle('menu-game', state.game !== null))}
        {entry(
          'O',
          'Station board',
          { type: 'STATIONS', action: 'SHOW' },
          toggle('menu-stations', step.kind === 'STATIONS'),
        )}
        {entry('0', 'Follow the timeline', { type: 'FOLLOW' }, toggle('menu-follow', state.follow))}
        {entry('Z', 'Eye rest', { type: 'EYE_REST', on: true }, { 'data-testid': 'menu-eye-rest' })}
        {entry(
          'I',
          <span lang="ig">{ATTENTION_CALL.CHAKPII.igbo}</span>,
          { type: 'RITUAL', overlay: 'CHAKPII' },
          { 'data-testid': 'menu-ritual' },
        )}
      </ul>
      <KeyLine hints={LESSON_KEYS} testid="lesson-keys" />
      {isLevelColumnsStep(step.kind) && <KeyLine hints={COLUMN_KEYS} testid="tier-keys" />}
    </div>
  );
}
