/*
 * Holds the written lessons of each theme pack to the course rules, with the same tests run once
 * for each pack. Most tests gather offenders into a list and expect it to be empty, so that a
 * failure names the lesson, track and word at fault. Rules about reading measure a text against
 * what its track knows by that lesson, while rules about the adults' cards compare the script text
 * with what the screen shows. Some tests pick lessons by position, so they lean on the lessons
 * standing in the order of LESSON_IDS. The helpers at the end turn cards, actions and texts into
 * comparable words.
 */
import { describe, expect, test } from 'vitest';
import { type SplitTool, toolItemCount } from '../../rules/course/board/split-tools.ts';
import { knownUpTo, lessonOutline } from '../../rules/course/calendar/course-outline.ts';
import { checkSeasonLessons } from '../../rules/course/lesson/check-lesson.ts';
import {
  type LessonScript,
  SCREEN_CHANGE_CUES,
  SCRIPT_ADULTS,
  screenOf,
} from '../../rules/course/lesson/lesson-script.ts';
import { LESSON_THEME_TITLES } from '../../rules/course/lesson/lesson-titles.ts';
import { spiralFlashcards } from '../../rules/course/lesson/warm-up-spiral.ts';
import { adultScript } from '../../rules/course/run/adult-scripts.ts';
import { presetPacing } from '../../rules/course/run/pacing.ts';
import {
  DECODABILITY_LIMITS,
  decodabilityFor,
  decodabilityProblems,
  decodabilityReport,
} from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { chainStep } from '../../rules/course/words/word-chains.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../rules/model/lesson-ids.ts';
import { splitBoardOf } from '../../rules/screen/club/split-board.ts';
import {
  blendedWords,
  gameOf,
  picturesOf,
  storyOf,
  widgetsOf,
} from '../../testing/course/season-lessons.ts';
import { SEASON_PACKS, seasonRegistry } from './registry.ts';
import { SHOW_DAY_BANNERS } from './shared-texts.ts';

/**
 * Each track goes with the screen it works on, in this order, because the tests unpack the pairs
 * by position.
 */
const STATIONS = [
  ['B1', 'P3'],
  ['B2', 'P4'],
] as const;

/** How A1's text speaks of each tool of a group station. */
const TOOL_MENTIONS: Readonly<Record<SplitTool['type'], RegExp>> = {
  QUICK_CARDS: /quick cards/,
  WORD_CHAIN: /chain/,
  MASK_DICTATION: /build(?: (\w+)(?: review)? words)?/i,
  MINIMAL_PAIRS: /pairs?\b|(?:say|play) \w+ or/i,
  SOUND_BUTTONS: /(?:read|blend|flash|press)[^.,]*? (\w+)(?: more| made-up)? words/i,
  TRICKY_WORDS: /tricky words?|“?I”?(?: and|,) “?the/,
  SENTENCES: /story|sentences|lines|\babout\b|read how|who took|ending/,
  ARM_TAP: /\btap\b/,
};
/**
 * A number word stands for its index plus one: “three” is at index 2 and gives 3. A word that is
 * not in the list has index -1 and gives 0, which the tool test takes as “no count named”.
 */
const NUMBERS = 'one two three four five six seven eight nine ten eleven twelve'.split(' ');

describe.each(SEASON_PACKS)('$pack', ({ pack, lessons }) => {
  // The id comes first because the test titles print the first item of the pair in place of %s.
  const eachLesson = lessons.map(lesson => [lesson.lesson_id, lesson] as const);
  const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;
  // Builds the split board from the left side of the station's screen, so the tests see its tools
  // or its journey.
  const boardOf = (lesson: LessonScript, screen: (typeof STATIONS)[number][1]) => {
    const { left } = screenOf(lesson, screen)!.big_screen_ui;
    return splitBoardOf({ left, lesson: lesson.lesson_id }, seasonRegistry.seasonOf(pack));
  };

  test('all twelve lessons pass the lesson check', () => {
    expect(checkSeasonLessons(lessons).errors).toEqual([]);
    // Equality with the whole list rules out a missing, doubled or misplaced lesson. The tests
    // below that slice the lessons by position need this.
    expect(lessons.map(({ lesson_id }) => lesson_id)).toEqual(LESSON_IDS);
  });

  test('the lessons have the titles that the lists of the course show', () => {
    // The titles are compared by position, so the entries of the title list must stand in lesson
    // order.
    expect(lessons.map(({ theme }) => theme.en)).toEqual(Object.values(LESSON_THEME_TITLES[pack]));
  });

  test.each(eachLesson)('a child can read everything that %s gives it to read', (id, lesson) => {
    // A problem is labelled with its track and the limit it breaks. The two tracks are measured
    // apart because each knows its own set of sounds.
    const problems = STATIONS.flatMap(([track, screen]) => {
      const problemsIn = (lines: readonly string[], limit: keyof typeof DECODABILITY_LIMITS) =>
        decodabilityProblems(
          decodabilityFor(lines.join(' '), track, id, CHECKER_LEXICON),
          DECODABILITY_LIMITS[limit],
        ).map(problem => `${track} ${limit}: ${problem}`);
      // The pages of a book are joined and judged as one text, and so are the lines of one
      // sentences widget. A single hard page therefore counts within its book and not by itself.
      return [
        ...problemsIn(lesson.minibooks[track].pages, 'MINIBOOK'),
        ...widgetsOf(lesson, screen).flatMap(widget =>
          widget.type === 'SENTENCES' ? problemsIn(widget.lines, 'P4_SENTENCES') : [],
        ),
      ];
    });
    expect(problems).toEqual([]);
  });

  test.each(eachLesson)(
    'the words that %s blends and builds use taught sounds only',
    (id, lesson) => {
      for (const [track, screen] of STATIONS) {
        const { tiers } = gameOf(lesson);
        const { warmup } = lesson.minibooks[track];
        // Three sources feed the check: the words blended on the station's screen, the warm-up of
        // the little book and the track's own tier of the game. There is no tolerance here as
        // there is for books: one word outside the taught sounds fails.
        const words = [...blendedWords(lesson, screen), ...warmup, ...tiers[track]];
        expect(decodabilityFor(words.join(' '), track, id, CHECKER_LEXICON).out_words).toEqual([]);
      }
    },
  );

  test.each(eachLesson)('the little books of %s use each new sound twice', (id, { minibooks }) => {
    const rare = STATIONS.flatMap(([track]) => {
      const known = knownUpTo(track, id);
      // Pages at index 2 to 6 hold the story. The pages before them and the closing question do
      // not count towards the two uses.
      const story = minibooks[track].pages.slice(2, 7).join(' ');
      const readable = (sounds: readonly string[]) =>
        decodabilityReport(story, { ...known, sounds }, CHECKER_LEXICON).decodable;
      // Counts the words that need this sound, by measuring the story with it and again without
      // it. If 30 words are decodable with the sound and 28 without it, two words depend on it,
      // and that is just enough.
      const wordsWith = (sound: string) =>
        readable(known.sounds) - readable(known.sounds.filter(other => other !== sound));
      // A lesson whose outline has no new sounds has nothing to look for and passes.
      const { sounds = [] } = lessonOutline(track, id);
      return sounds.filter(sound => wordsWith(sound) < 2).map(sound => `${track} ${sound}`);
    });
    expect(rare).toEqual([]);
  });

  test.each(eachLesson)('the little books of %s fit their pages', (id, { minibooks }) => {
    for (const [track, book] of Object.entries(minibooks)) {
      // The lesson L11 gives B2 longer pages: 134 characters and 28 words where other books have
      // 61 and 13. The character limit holds for all pages, the word limit for the story pages at
      // index 2 to 6.
      const [characters, words] = id === 'L11' && track === 'B2' ? [134, 28] : [61, 13];
      expect(book.title.length).toBeLessThanOrEqual(32);
      expect(book.pages[0]?.length).toBeLessThanOrEqual(32);
      expect(book.pages.filter(page => page.length > characters)).toEqual([]);
      // The last page has to end in a question mark, with nothing after it, not even a closing
      // quotation mark.
      expect(book.pages.at(-1)).toMatch(/\?$/);
      expect(book.pages.slice(2, 7).filter(page => page.split(' ').length > words)).toEqual([]);
      // The first book of B1 has two warm-up words, the others have four.
      expect(book.warmup).toHaveLength(id === 'L01' && track === 'B1' ? 2 : 4);
    }
  });

  test.each(eachLesson)('the stories and instructions of %s fit their screens', (_, lesson) => {
    // Soft expectations let the test go on after a failure, so one run lists all texts that are
    // too long. The text itself is the message. A missing text counts as length 0 and fits.
    const fits = (text: string | undefined, most: number) =>
      expect.soft(text?.length ?? 0, text).toBeLessThanOrEqual(most);
    const { title, pages } = storyOf(lesson);
    fits(title, 31);
    for (const { text } of pages) {
      fits(text, 78);
      // A story page has 8 to 15 words as wordsIn counts them: digits are left out, and a word
      // with a hyphen counts as two.
      expect.soft(wordsIn(text).length, text).toBeGreaterThanOrEqual(8);
      expect.soft(wordsIn(text).length, text).toBeLessThanOrEqual(15);
    }
    const { moral, tiers } = lesson.tiered_qa;
    fits(moral, 23);
    for (const { question, answer, listen_for } of Object.values(tiers)) {
      fits(question, 84);
      fits(answer, 27);
      fits(listen_for, 155);
    }
    for (const { teacher_actions } of lesson.screens) {
      for (const adult of SCRIPT_ADULTS) fits(teacher_actions[adult], 565);
    }
  });

  test('from the fifth lesson on the first sentence of an action says what to do', () => {
    // Index 4 is the fifth lesson, the same border at which printed() starts to cut an action down
    // to its first sentence.
    const tooShort = lessons.slice(4).flatMap(({ lesson_id, screens }) =>
      screens.flatMap(({ screen_id, teacher_actions }) =>
        SCRIPT_ADULTS.flatMap(adult => {
          const first = printed(lesson_id, teacher_actions[adult]);
          // A first sentence needs eight words and as many closing as opening quotation marks.
          // “Say “Stop. Look.” to the class” would be cut after “Stop.”, which leaves a quotation
          // open and fails on both counts.
          const isWhole = first.split(' ').length >= 8 && quotesMatch(first);
          return isWhole ? [] : `${lesson_id} ${screen_id} ${adult}: ${first}`;
        }),
      ),
    );
    expect(tooShort).toEqual([]);
  });

  test.each(eachLesson)(
    'the cards of %s say how the books are handed out and made',
    (id, lesson) => {
      // The check goes through printed(), so from the fifth lesson on these words must stand in
      // the first sentence. Later in the action they would not reach the card.
      const { A1, A2 } = screenOf(lesson, 'P7')!.teacher_actions;
      expect(printed(id, A1)).toContain('five steps');
      for (const thing of [
        'scissors',
        ...Object.values(lesson.minibooks).map(b => `“${b.title}”`),
      ]) {
        expect(printed(id, A2)).toContain(thing);
      }
    },
  );

  test.each(eachLesson)(
    'the warm-up texts of %s speak of sounds that the screen shows',
    (_, lesson) => {
      const screen = screenOf(lesson, 'P1')!;
      // Cards are turned into spellings because the texts name a sound by its letters and not by
      // its phoneme id.
      const shown = warmUpRow(lesson).map(spellingOf);
      const texts = [screen.teacher_actions, screen.teacher_cues!].flatMap(({ A1, A2 }) => [
        A1,
        A2,
      ]);
      // Single letters and "or" are words of their own too.
      const longSpellings = PHONEMES.map(({ id }) => spellingOf(id)).filter(
        spelling => spelling.length > 1 && spelling !== 'or',
      );
      // A word of the text counts as a named sound when it equals such a spelling in full, so “sh”
      // on its own counts but the “sh” in “ship” does not.
      const named = wordsIn(texts.join(' ')).filter(word => longSpellings.includes(word));
      expect(named.filter(spelling => !shown.includes(spelling))).toEqual([]);
    },
  );

  test.each(eachLesson)('in %s a class meets its new sounds before it reads them', (id, lesson) => {
    const shown = warmUpRow(lesson);
    for (const [track, screen] of STATIONS) {
      const taught = wordsIn(screenOf(lesson, screen)!.teacher_actions.A1);
      // A new sound may be met in either of two places: as a card in the warm-up, compared by id,
      // or in what A1 says at the station, compared by spelling. It is unmet when both lack it.
      const unmet = (lessonOutline(track, id).sounds ?? []).filter(
        sound => !shown.includes(sound) && !taught.includes(spellingOf(sound)),
      );
      expect(unmet).toEqual([]);
    }
  });

  test.each(eachLesson)('A1 is told of the tools of %s in the order of the screen', (_, lesson) => {
    for (const [, screen] of STATIONS) {
      const text = screenOf(lesson, screen)!.teacher_actions.A1;
      const { journey, tools } = boardOf(lesson, screen);
      // A board with a journey is not checked tool by tool. Its text has to speak of the sound
      // pages instead.
      if (journey) {
        expect(text).toContain('sound pages');
        continue;
      }
      // The text is used up from left to right. Each tool is searched for behind the mention of
      // the tool before it, and that is what enforces the order: for a chain followed by quick
      // cards, “quick cards, then the chain” leaves nothing after “chain” and fails.
      let rest = text;
      for (const tool of tools) {
        const mention = TOOL_MENTIONS[tool.type].exec(rest);
        expect(mention, `${tool.type} in “${rest}”`).not.toBeNull();
        // Some patterns capture the word where a number may stand. “read six words” captures
        // “six”, which gives 6 and must equal the item count of the tool. With no capture, or a
        // word that is no number, the count is 0 and is not compared.
        const count = NUMBERS.indexOf(mention![1] ?? '') + 1;
        if (count > 0) expect(count, mention![0]).toBe(toolItemCount(tool));
        rest = rest.slice(mention!.index + mention![0].length);
      }
    }
  });

  test.each(eachLesson)(
    'A1 of %s brings bottle caps wherever children build words',
    (id, lesson) => {
      // The rows come from the script built for A1, not from the lesson text, so this tests what
      // the adult is told to bring.
      const { rows } = adultScript(lesson, 'A1', {
        lesson_id: id,
        template: presetPacing('club_standard_120'),
        version: '',
        phonemes: PHONEMES,
        review: { lessonsOf: () => lessons, lexicon: CHECKER_LEXICON },
      });
      for (const [, screen] of STATIONS) {
        const { doing, bring } = rows.find(({ screen_id }) => screen_id === screen)!;
        const bags = bring.filter(line => line.startsWith('Bottle-cap bags'));
        const { journey, tools } = boardOf(lesson, screen);
        // Children build words on a journey and with the dictation tool. Such a station needs
        // exactly one line about the bags, and a station without either must have none.
        const builds = journey || tools.some(({ type }) => type === 'MASK_DICTATION');
        expect(bags, doing).toHaveLength(builds ? 1 : 0);
      }
    },
  );

  test.each(eachLesson)('every Igbo hint of %s repeats a gloss of its story', (_, lesson) => {
    const glosses = storyOf(lesson).pages.flatMap(page => page.glosses ?? []);
    for (const { igbo_hint = [] } of Object.values(lesson.tiered_qa.tiers)) {
      // The whole hint must equal a gloss of the story, so a change to a gloss has to be made in
      // the hint too.
      for (const hint of igbo_hint) expect(glosses).toContainEqual(hint);
    }
  });

  test('a word chain changes one sound at a time', () => {
    const leaps = lessons.flatMap(lesson =>
      STATIONS.flatMap(([, screen]) => widgetsOf(lesson, screen)).flatMap(widget => {
        if (widget.type !== 'WORD_CHAIN') return [];
        return widget.words.flatMap((word, i) => {
          // The first word has no word before it and so starts the chain freely.
          const before = widget.words[i - 1];
          return before && !chainStep(before, word) ? `${before.word} → ${word.word}` : [];
        });
      }),
    );
    expect(leaps).toEqual([]);
  });

  test('each group has three made-up words among its six', () => {
    for (const id of ['L03', 'L11'] as const) {
      const { tiers, alien_words = [] } = gameOf(lessonOf(id));
      const madeUp = Object.values(tiers).map(words => words.filter(w => alien_words.includes(w)));
      expect(madeUp.map(words => words.length)).toEqual([3, 3, 3]);
      // Joining the groups must give back the list itself. So the nine made-up words are listed
      // group by group, and none is left over.
      expect(madeUp.flat()).toEqual(alien_words);
    }
  });

  test('buddies read the little books of the day', () => {
    // The last lesson is left out, so its P5 screen may differ.
    for (const lesson of lessons.slice(0, -1)) {
      const { B1, B2 } = lesson.minibooks;
      const { reading } = screenOf(lesson, 'P5')!.big_screen_ui;
      expect(reading).toEqual({ B1: B1.title, B2: B2.title });
    }
  });

  test('the games practise the words of their lesson', () => {
    const bomb = gameOf(lessonOf('L07')).tiers;
    // The widget must hold the same words in the same order as the B1 tier of the game, and
    // nothing more.
    expect(widgetsOf(lessonOf('L07'), 'P3')).toContainEqual({
      type: 'TRICKY_WORDS',
      words: bomb.B1,
    });
    expect(bomb.INT_ADV).toEqual(lessonOutline('INT', 'L07').tricky);
    const story = storyOf(lessonOf('L09')).pages.map(({ text }) => text);
    for (const line of gameOf(lessonOf('L09')).tiers.INT_ADV) {
      // The pages are joined with a space, so a line is also found when it runs over a page turn.
      // It has to match the story letter for letter.
      expect(story.join(' ')).toContain(line);
    }
  });

  test('where oo can be short or th quiet, the word banks tell which sound a tap plays', () => {
    const { layer1, layer2 } = CHECKER_LEXICON;
    const known = new Set([...layer1, ...layer2].map(({ word }) => word));
    const blended = lessons.flatMap(lesson =>
      STATIONS.flatMap(([, screen]) => blendedWords(lesson, screen)),
    );
    // Words with “ook”, “ood” or “th” must be in the lexicon, because their spelling alone does
    // not settle the sound. “book” is looked up here, “moon” is not.
    expect(blended.filter(word => /oo[kd]|th/.test(word) && !known.has(word))).toEqual([]);
  });

  test('the two youngest groups can sound out every word of their games', () => {
    const unreadable = eachLesson.flatMap(([id, lesson]) =>
      (['B1', 'B2'] as const).flatMap(track =>
        gameOf(lesson)
          .tiers[track].filter(word => !gameOf(lesson).alien_words?.includes(word))
          .filter(word => decodabilityFor(word, track, id, CHECKER_LEXICON).out > 0)
          .map(word => `${id} ${track} ${word}`),
      ),
    );
    expect(unreadable).toEqual([]);
  });

  test.each(eachLesson)(
    'before %s A3 puts a big cap into the bags of F1 for each new sound of two letters',
    (id, lesson) => {
      const { teacher_actions, teacher_cues } = screenOf(lesson, 'P1')!;
      const { sounds = [] } = lessonOutline('B1', id);
      // A sound written with more than one character needs a big cap. The underscore is dropped,
      // so an id such as “a_e” would be looked for as “ae”.
      const caps = sounds.filter(sound => sound.length > 1).map(sound => sound.replace('_', ''));
      // This works both ways: a lesson without such sounds must not mention a big cap.
      expect(/\bbig (\w+ )?caps?\b/.test(teacher_actions.A3)).toBe(caps.length > 0);
      for (const text of [teacher_actions.A3, teacher_cues!.A3]) {
        expect(wordsIn(text)).toEqual(expect.arrayContaining(caps));
      }
    },
  );

  test('the show day keeps the chimes and has banners of its own', () => {
    const { checkpoints, screens } = lessonOf('L12');
    expect(checkpoints.map(({ chime }) => chime)).toEqual(SCREEN_CHANGE_CUES.map(c => c.chime));
    expect(checkpoints.map(({ banner }) => banner)).toEqual(SHOW_DAY_BANNERS);
    // The second banner is the one that the show day shares with the other lessons, although the
    // list is its own.
    expect(SHOW_DAY_BANNERS[1]).toBe(SCREEN_CHANGE_CUES[1]?.banner);
    // The lesson before the show day still has the standard cues.
    expect(lessonOf('L11').checkpoints).toEqual(SCREEN_CHANGE_CUES);
    expect(screens[0]?.big_screen_ui).toMatchObject({ flashcards: { length: 42 } });
  });
});

test('no picture stands for two things', () => {
  const briefs = new Map<string, string>();
  const pictures = SEASON_PACKS.flatMap(({ lessons }) => lessons).flatMap(picturesOf);
  // The map runs across all packs. The first picture with an id sets its brief, and a later one
  // with the same id must have the same brief. Two packs may thus share a picture, but not an id
  // for different pictures.
  for (const { placeholder_id, brief } of pictures) {
    expect(briefs.get(placeholder_id) ?? brief).toBe(brief);
    briefs.set(placeholder_id, brief);
  }
});

/** What a script card shows of an action. */
function printed(lesson: LessonId, action: string): string {
  // The sentence ends at the first full stop, question or exclamation mark with a space or the end
  // of the text behind it. The point in “3.5” does not end it, nor does a mark right before a
  // closing quotation mark. An action without such an end gives an empty text, which then fails
  // the tests.
  return lessonNumber(lesson) < 5 ? action : (/^.*?[.!?](?=\s|$)/s.exec(action)?.[0] ?? '');
}

/** The cards that the club screen shows unless a plan says otherwise. */
function warmUpRow(lesson: LessonScript): string[] {
  // The row is worked out from the flashcards of P1 and the lesson id, so it can differ from the
  // list in the script.
  return spiralFlashcards(lesson.lesson_id, screenOf(lesson, 'P1')!.big_screen_ui.flashcards);
}

function spellingOf(card: string): string {
  // The first spelling stands for the sound. A card that is no phoneme id is returned as it is.
  return PHONEMES.find(({ id }) => id === card)?.spellings[0] ?? card;
}

function wordsIn(text: string): string[] {
  // Only letters and the curly apostrophe make up a word, so “don’t” stays whole. Case is kept, so
  // callers that compare words tell “Sh” from “sh”.
  return text.match(/[\p{L}’]+/gu) ?? [];
}

function quotesMatch(text: string): boolean {
  // Compares the numbers of opening and closing marks, not their order.
  return text.split('“').length === text.split('”').length;
}
