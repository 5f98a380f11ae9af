import type { LessonScreen, SplitStationScreen } from '../../lesson/lesson-script.ts';

/** On a day without A3 the children do with a partner what their task has them do with A3. */
export function partnerForA3(task: string): string {
  return task.replace('A3 or a partner', 'a partner').replaceAll(/\bA3\b/g, 'your partner');
}

/** The screen with the children's tasks for a day without A3. */
export function withPartnerForA3(screen: LessonScreen): LessonScreen {
  const tasks = Object.entries(screen.student_actions);
  const student_actions = Object.fromEntries(tasks.map(([key, task]) => [key, partnerForA3(task)]));
  return screen.layout_mode === 'SPLIT_STATION'
    ? { ...screen, student_actions, big_screen_ui: stationsOf(screen) }
    : { ...screen, student_actions };
}

function stationsOf({ big_screen_ui }: SplitStationScreen): SplitStationScreen['big_screen_ui'] {
  const { INT, ADV } = big_screen_ui.right;
  return {
    ...big_screen_ui,
    right: {
      INT: { ...INT, instruction: partnerForA3(INT.instruction) },
      ADV: { ...ADV, instruction: partnerForA3(ADV.instruction) },
    },
  };
}
