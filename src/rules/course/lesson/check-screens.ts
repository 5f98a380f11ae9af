/*
 * Checks one screen of a lesson: its id, place and layout, what the adults and children do, and
 * the content for the big screen. `checkScreen` is the way in, and the id it accepts decides which
 * content rules apply. Everything is reported to the validator that is passed in, and nothing is
 * returned. Where a rule compares two values, it waits until both have the right shape, so that a
 * broken value does not bring follow-on problems.
 */
import { glossTokens } from '../board/gloss-tokens.ts';
import { checkWidget } from './check-widgets.ts';
import {
  GAME_TIERS,
  SCREEN_IDS,
  SCREEN_LAYOUTS,
  SCRIPT_ADULTS,
  type ScreenId,
  STUDENT_ACTION_KEYS,
} from './lesson-script.ts';
import type { LessonValidator } from './lesson-validator.ts';

type Fields = Readonly<Record<string, unknown>>;

/**
 * Several screens share a layout, so the set keeps each one once.
 */
const LAYOUTS = [...new Set(Object.values(SCREEN_LAYOUTS))];
const LONGEST_CUE = 15;
/**
 * Letters, combining marks and digits, with an apostrophe or hyphen only between them: `don't` is
 * one word, and a full stop after a word is not part of it.
 */
const WORDS = /[\p{L}\p{M}\p{N}]+(?:['’-][\p{L}\p{M}\p{N}]+)*/gu;

export function checkScreen(
  v: LessonValidator,
  screen: Fields,
  position: number,
  path: string,
): void {
  const id = v.oneOf(screen.screen_id, SCREEN_IDS, `${path}.screen_id`);
  const due = SCREEN_IDS[position];
  // For a position past the last screen nothing is due and this is skipped; the count of screens
  // reports the extra one.
  if (id && due && id !== due) {
    v.fail(`${path}.screen_id`, `screen ${position + 1} must be ${due}`);
  }
  const layout = v.oneOf(screen.layout_mode, LAYOUTS, `${path}.layout_mode`);
  // Compared with the screen's own id and not with its place, so a screen that has moved up is
  // blamed for its place only.
  if (id && layout && layout !== SCREEN_LAYOUTS[id]) {
    v.fail(`${path}.layout_mode`, `${id} uses ${SCREEN_LAYOUTS[id]}`);
  }
  checkActions(v, screen, path);

  const contentPath = `${path}.big_screen_ui`;
  const content = v.obj(screen.big_screen_ui, contentPath);
  // Without a known id there is no telling which rules the content should follow.
  if (content && id) checkContent(v, id, content, contentPath);
}

function checkActions(v: LessonValidator, screen: Fields, path: string): void {
  const actions = v.obj(screen.teacher_actions, `${path}.teacher_actions`);
  if (actions) {
    for (const adult of SCRIPT_ADULTS) v.text(actions[adult], `${path}.teacher_actions.${adult}`);
  }

  const cues =
    screen.teacher_cues === undefined
      ? undefined
      : v.obj(screen.teacher_cues, `${path}.teacher_cues`);
  // The cues can be left out as a whole, but once they are there each adult needs one.
  if (cues) {
    for (const adult of SCRIPT_ADULTS) {
      const cue = v.text(cues[adult], `${path}.teacher_cues.${adult}`);
      // Trimmed first, because a space at the end would otherwise count as one more word: `a `
      // sixteen times is 16 words, not 17.
      if (cue && cue.trim().split(/\s+/).length > LONGEST_CUE) {
        v.fail(`${path}.teacher_cues.${adult}`, `must be at most ${LONGEST_CUE} words`);
      }
    }
  }

  const students = v.obj(screen.student_actions, `${path}.student_actions`);
  if (!students) return;
  const keys = Object.keys(students);
  if (keys.length === 0) v.fail(`${path}.student_actions`, 'must not be empty');
  for (const key of keys) {
    const at = `${path}.student_actions.${key}`;
    // The keys come from the content itself, so a misspelt one is caught here.
    v.oneOf(key, STUDENT_ACTION_KEYS, at);
    v.text(students[key], at);
  }
}

function checkContent(v: LessonValidator, id: ScreenId, content: Fields, path: string): void {
  switch (id) {
    case 'P1':
    case 'P2':
      checkWholeClass(v, content, path);
      return;
    case 'P3':
    case 'P4':
      checkSplitStation(v, id, content, path);
      return;
    case 'P5': {
      const reading = v.obj(content.reading, `${path}.reading`);
      if (!reading) return;
      v.text(reading.B1, `${path}.reading.B1`);
      v.text(reading.B2, `${path}.reading.B2`);
      return;
    }
    case 'P6':
    case 'P7': {
      const part = id === 'P6' ? 'GAME' : 'FOLD';
      // Content of the wrong part gets this one problem; checking it by the rules of the other
      // part would only add noise.
      if (content.part !== part) v.fail(`${path}.part`, `${id} is ${part}`);
      else if (part === 'FOLD') v.text(content.reminder, `${path}.reminder`);
      else checkGame(v, content, path);
    }
  }
}

function checkWholeClass(v: LessonValidator, content: Fields, path: string): void {
  const cards = v.wordsOrNone(content.flashcards, `${path}.flashcards`);
  if (content.story === undefined) {
    // An empty list of cards is fine beside a story. A list that failed its own check is undefined
    // here and adds no second problem.
    if (cards?.length === 0) v.fail(path, 'needs flashcards or a story');
    return;
  }
  const at = `${path}.story`;
  const story = v.obj(content.story, at);
  if (!story) return;
  v.text(story.title, `${at}.title`);
  const pages = v.records(story.pages, `${at}.pages`, (page, pagePath) =>
    checkStoryPage(v, page, pagePath),
  );
  if (story.completion !== undefined) {
    checkCompletion(v, story.completion, pages, `${at}.completion`);
  }
}

function checkStoryPage(v: LessonValidator, page: Fields, path: string): void {
  v.text(page.text, `${path}.text`);
  v.picture(page.picture, `${path}.picture`);
  if (page.glosses === undefined) return;

  const words: string[] = [];
  const glosses = v.objects(page.glosses, `${path}.glosses`, (gloss, at) => {
    const word = v.text(gloss.word, `${at}.word`);
    v.text(gloss.ig, `${at}.ig`);
    if (word !== undefined) words.push(word);
  });
  // If a gloss has no usable word, the positions in `words` no longer match those in
  // `page.glosses`, and a problem would be pinned on the wrong one.
  if (typeof page.text !== 'string' || words.length !== glosses?.length) return;
  // Collects the positions of the glosses that were really used in the text. In "Ada sat on the
  // red mat." the gloss `red mat` takes the place of `red`, so position 0 is missing and is
  // reported.
  const found = new Set(
    glossTokens(
      page.text,
      words.map(word => ({ word })),
    ).map(({ gloss }) => gloss),
  );
  words.forEach((_, i) => {
    if (!found.has(i)) v.fail(`${path}.glosses[${i}].word`, 'is not in the page text');
  });
}

/** The children say the completion word, so the adult has to be able to stop right before it. */
function checkCompletion(
  v: LessonValidator,
  value: unknown,
  pages: readonly unknown[] | undefined,
  path: string,
): void {
  const completion = v.obj(value, path);
  if (!completion) return;
  const word = v.text(completion.word, `${path}.word`);
  const number = v.int(completion.page, `${path}.page`);
  if (number === undefined || !pages) return;
  // Pages are numbered from 1 in the content, hence the `- 1` further down.
  if (number < 1 || number > pages.length) {
    v.fail(`${path}.page`, 'is not a page of the story');
    return;
  }
  // The page may have failed its own check and be null or have no text; that is already reported,
  // so the comparison is dropped.
  const text = (pages[number - 1] as Fields | null)?.text;
  if (word === undefined || typeof text !== 'string') return;
  const last = text.match(WORDS)?.at(-1) ?? '';
  // Capitals make no difference. A page that ends in "the road." has `road` as its last word, so
  // `Road` passes and `hole` does not. A page without words gives an empty text, which no real
  // word matches.
  if (word.trim().toLowerCase() !== last.toLowerCase()) {
    v.fail(`${path}.word`, `must be the last word of page ${number} ("${last}")`);
  }
}

function checkSplitStation(
  v: LessonValidator,
  id: 'P3' | 'P4',
  content: Fields,
  path: string,
): void {
  const left = v.obj(content.left, `${path}.left`);
  if (left) {
    const track = id === 'P3' ? 'B1' : 'B2';
    if (left.track !== track) v.fail(`${path}.left.track`, `${id} left side is ${track}`);
    v.optionalText(left.red_alert, `${path}.left.red_alert`);
    v.records(left.widgets, `${path}.left.widgets`, (widget, at) => checkWidget(v, widget, at));
  }

  const right = v.obj(content.right, `${path}.right`);
  if (!right) return;
  // A missing card or an unknown `first_half` gives undefined, which keeps the pair out of the
  // comparison below.
  const [int, adv] = (['INT', 'ADV'] as const).map(track => {
    const at = `${path}.right.${track}`;
    const card = v.obj(right[track], at);
    if (!card) return undefined;
    v.text(card.card_id, `${at}.card_id`);
    v.text(card.instruction, `${at}.instruction`);
    return v.oneOf(card.first_half, ['TEACHER_LED', 'SELF_PACED'], `${at}.first_half`);
  });
  // Two equal values mean that both tables want A3 in the same half. With two different ones the
  // tables can swap at half-time.
  if (int && int === adv) {
    v.fail(`${path}.right`, 'A3 is with one group at a time: one TEACHER_LED, one SELF_PACED');
  }
}

function checkGame(v: LessonValidator, content: Fields, path: string): void {
  v.text(content.game_id, `${path}.game_id`);
  const tiers = v.obj(content.tiers, `${path}.tiers`);
  // Keeps the path beside each list, because the checks for made-up words come back to the lists
  // later.
  const lists = GAME_TIERS.map(tier => {
    const at = `${path}.tiers.${tier}`;
    return { at, words: tiers && v.words(tiers[tier], at) };
  });

  const at = `${path}.alien_words`;
  if (content.game_id !== 'REAL_OR_ALIEN') {
    if (content.alien_words !== undefined) v.fail(at, 'only REAL_OR_ALIEN has made-up words');
    // The rest is about made-up words, which the other games don't have.
    return;
  }
  const aliens = v.words(content.alien_words, at);
  if (!aliens || !tiers) return;
  aliens.forEach((alien, i) => {
    // A made-up word has to be among the cards of at least one tier, or the class would never see
    // it.
    if (!lists.some(({ words }) => words?.includes(alien))) {
      v.fail(`${at}[${i}]`, `${JSON.stringify(alien)} is not in any tier`);
    }
  });
  for (const { at: tierPath, words = [] } of lists) {
    const madeUp = words.filter(word => aliens.includes(word)).length;
    // With 1 alien in 2 words there is something to tell apart; 0 of 2 or 2 of 2 is refused. An
    // empty tier is passed over, since 0 of 0 would count as both.
    if (words.length > 0 && (madeUp === 0 || madeUp === words.length)) {
      v.fail(tierPath, 'needs at least one real word and one made-up word');
    }
  }
}
