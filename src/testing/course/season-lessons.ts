import type { CardBlock } from '../../rules/course/cards/mission-cards.ts';
import {
  type GroupWidget,
  type LessonScript,
  screenOf,
} from '../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../rules/course/lesson/red-alert-lines.ts';

/* The parts of a built-in lesson, and their shapes as short lines for tables of cases. */

export const widgetsOf = (lesson: LessonScript, screen: 'P3' | 'P4') =>
  screenOf(lesson, screen)!.big_screen_ui.left.widgets;
export const storyOf = (lesson: LessonScript) => screenOf(lesson, 'P2')!.big_screen_ui.story!;
export const gameOf = (lesson: LessonScript) => screenOf(lesson, 'P6')!.big_screen_ui;

export function picturesOf(lesson: LessonScript) {
  const armTaps = widgetsOf(lesson, 'P3').flatMap(widget =>
    widget.type === 'ARM_TAP' ? widget.words.flatMap(({ picture }) => picture ?? []) : [],
  );
  return [...storyOf(lesson).pages.map(({ picture }) => picture), ...armTaps];
}

/** The words that a station reads or builds sound by sound. */
export function blendedWords(lesson: LessonScript, screen: 'P3' | 'P4'): string[] {
  return widgetsOf(lesson, screen).flatMap(widget =>
    widget.type === 'WORD_CHAIN' ||
    widget.type === 'SOUND_BUTTONS' ||
    widget.type === 'MASK_DICTATION'
      ? widget.words.map(({ word }) => word)
      : [],
  );
}

/** Tools with the number of their entries; in brackets how many show their Igbo. */
export function toolsLine(lesson: LessonScript, screen: 'P3' | 'P4'): string {
  const toolLine = (widget: GroupWidget) => {
    const entries =
      'pairs' in widget ? widget.pairs : 'lines' in widget ? widget.lines : widget.words;
    const glossed = entries.filter(entry => typeof entry === 'object' && 'igbo_gloss' in entry);
    return `${widget.type} ${entries.length}${glossed.length > 0 ? ` (${glossed.length})` : ''}`;
  };
  return widgetsOf(lesson, screen).map(toolLine).join(', ');
}

/** Glosses a page, the completion page, Igbo hints a layer, and game words a tier. */
export function lessonCounts(lesson: LessonScript): [string, number | undefined, string, string] {
  const { pages, completion } = storyOf(lesson);
  return [
    pages.map(page => page.glosses?.length ?? 0).join(' '),
    completion?.page,
    Object.entries(lesson.tiered_qa.tiers)
      .flatMap(([layer, { igbo_hint }]) => (igbo_hint ? `${layer} ${igbo_hint.length}` : []))
      .join(', '),
    Object.values(gameOf(lesson).tiers)
      .map(words => words.length)
      .join(' '),
  ];
}

const FOCUS_LETTERS = { FINAL_CONSONANT: 'F', CLUSTER: 'C', VOWEL_LENGTH: 'V' };

/** `L04 VF 2 VVF`: what is watched, the number of examples, and what each pair drills. */
export function redAlertLine({ lesson_id, focus, examples, pairs }: RedAlert): string {
  const watched = focus.map(code => FOCUS_LETTERS[code]).join('');
  const drilled = pairs.map(pair => FOCUS_LETTERS[pair.focus]).join('');
  return `${lesson_id} ${watched} ${examples.length} ${drilled}`;
}

const LIST_FIELDS = ['items', 'words', 'columns', 'lines', 'branches', 'rows'];

/** The blocks of one side of a mission card with the number of their entries. */
export function cardSideLine(blocks: readonly CardBlock[]): string {
  return blocks
    .map(block => {
      const list = Object.entries(block).find(([field]) => LIST_FIELDS.includes(field))?.[1];
      return Array.isArray(list) ? `${block.kind} ${list.length}` : block.kind;
    })
    .join(', ');
}
