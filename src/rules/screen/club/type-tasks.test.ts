/*
 * Checks that the tasks adults get follow the settings of a block's type: who leads it, whether
 * the groups stay together, and whether it happens away from the screen. toldOf runs a plan of one
 * block and returns the same moment from four sides: the labels per seat, the phone lines, the
 * stage slot and the lesson after its changes. Comparing labels with phones shows that both places
 * tell an adult the same thing.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { taskInPart } from '../../club/run/part-tasks.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { screenMaterial } from '../../course/run/screen-material.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { clubViewOf, partsOfClubDay } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';
import { clubSlotOf } from './club-slot.ts';

/**
 * Two classes at different levels, so that there are groups to keep together or send apart.
 */
const teams = [
  aClass({ team_id: 'f1', name: 'Suns' }),
  aClass({ team_id: 'f2', name: 'Moons', level: 'B2' }),
];
/**
 * The second child has its own student_id so that it does not share the default one with the
 * first.
 */
const students = [aChild({ team_id: 'f1' }), aChild({ student_id: 'obi', team_id: 'f2' })];

/**
 * The block is passed to the plan and to aClubDay alike. Since it is the only block, the first
 * stop and the first segment both belong to it.
 */
function toldOf(config: TypesConfig, block: PlanBlock, staff_mode: StaffMode = '3_ADULTS') {
  const club_plan = aPlan([block], { staff_mode });
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
  const session = { club_plan, timeline_run };
  const day = aClubDay([block], {
    ...(config && { config }),
    session,
    records: { teams, students },
  });
  const view = clubViewOf(day, day.run.stops[0]!);
  // An unused seat keeps an empty label here, while the phone lines contain no entry for it.
  return {
    labels: Object.values(day.run.pacing.segments[0]!.label_by_seat),
    phones: clubPromptOf(day, view, null).lines.map(({ text }) => text),
    slot: clubSlotOf(day, view, null),
    lesson: view.content.lesson,
  };
}

const drumming = aBlock('typed', { type_id: 'bt-1', type_name: 'Drumming' });
const FOLLOW = 'Help the children follow';
const READY = 'Get the next part ready';
const HELP_OLDER = 'Help the older children follow';

// Tasks are listed in seat order. In the second row the usual teacher T3 is absent with two
// adults, so the second adult leads and the first takes both other tasks, joined by a semicolon.
test.each([
  ['T2', '3_ADULTS', [FOLLOW, 'Lead “Drumming”', READY]],
  ['T3', '2_ADULTS', [`${FOLLOW}; get the next part ready`, 'Lead “Drumming”']],
  ['SELF', '3_ADULTS', ['“Drumming”: the children work on their own', FOLLOW, READY]],
] as const)(
  'a block of the club’s own type is led by its usual teacher %s with %s',
  (who, mode, tasks) => {
    const { labels, phones } = toldOf(withTypes({}, [aBlockType({ who })]), drumming, mode);
    // Drops the empty label of a seat that nobody fills, which makes the list comparable with the
    // phone lines.
    expect(labels.filter(Boolean)).toEqual(tasks);
    expect(phones).toEqual(tasks);
  },
);

test('who is alone leads it, whoever its usual teacher is', () => {
  // Only T1 has a person, although the staff mode still says two adults; the type's usual teacher
  // T2 is null.
  const adults = { T1: 'ngozi', T2: null, T3: null };
  const club_plan = aPlan([drumming], { staff_mode: '2_ADULTS', adults });
  const config = { ...withTypes({}, [aBlockType({ who: 'T2' })]) };
  const teachers = [{ teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' }] as const;
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
  const session = { club_plan, timeline_run };
  const day = partsOfClubDay(aClubDay([], { config, session, records: { teachers } }));
  const [segment] = day.timeline.pacing.segments;
  // The lead goes to T1 despite who being T2, so the task follows the person present and not the
  // type's setting.
  expect(taskInPart(day, segment!, 'T1')).toBe('Lead “Drumming”');
});

test('where the groups stay together nobody is sent to a corner or a table', () => {
  // The scope EVERY turns the split into a part for the whole class; the tests below look for
  // leftovers of the separate groups.
  const together = withTypes({ station_split: { scope: 'EVERY' } });
  const tasks = ['Big screen: words and sentences with everyone', 'Sit with the youngest children'];
  const { labels, phones, slot, lesson } = toldOf(together, aBlock('station_split'));
  expect(labels).toEqual([...tasks, HELP_OLDER]);
  expect(phones).toEqual(labels);
  // The slot is still of kind SPLIT, but it lists both classes instead of one group.
  expect(slot).toMatchObject({ kind: 'SPLIT', classes: [{ name: 'Suns' }, { name: 'Moons' }] });
  const screen = screenOf(lesson, 'P3')!;
  // A single ALL entry means that no group has instructions of its own left.
  expect(Object.keys(screen.student_actions)).toEqual(['ALL']);
  expect(screenMaterial(lesson, screen, { lesson_id: 'L02' }).chain).toBeNull();
  const ofTwo = toldOf(together, aBlock('station_split'), '2_ADULTS');
  // With two adults the third one's task is appended to the second's: “Sit with the youngest
  // children. Also (no A3 today): Help the older children follow”. The third label stays empty.
  expect(ofTwo.labels).toEqual([tasks[0], `${tasks[1]}. Also (no A3 today): ${HELP_OLDER}`, '']);
  // The merged text must not bring back the pair work or cards of the separate groups.
  expect(ofTwo.phones.join()).not.toMatch(/pairs|card/i);
});

test('a note for one adult doesn’t send the groups apart again', () => {
  const together = withTypes({ station_split: { scope: 'EVERY' } });
  // The note replaces the task of T1 alone; the two other adults keep the tasks of the undivided
  // class.
  const noted = aBlock('station_split', { staff_notes: { T1: 'Read the words with Ngozi' } });
  const tasks = ['Read the words with Ngozi', 'Sit with the youngest children', HELP_OLDER];
  expect(toldOf(together, noted).phones).toEqual(tasks);
  // With two adults the merging must also start from the changed tasks, so this reads the lesson
  // itself and not just the phone lines.
  const { lesson } = toldOf(together, noted, '2_ADULTS');
  expect(screenOf(lesson, 'P3')!.teacher_actions.A2).toBe(
    `${tasks[1]}. Also (no A3 today): ${HELP_OLDER}`,
  );
});

test.each(['learning_game', 'tiered_qa', 'fold_and_bookbank', 'storytelling'] as const)(
  'away from the screen nobody is told to use it for %s',
  type => {
    const { labels, phones } = toldOf(withTypes({ [type]: { place: 'AWAY' } }), aBlock(type));
    // Only the first seat's label has to open with the place; the next check covers all adults.
    expect(labels[0]).toMatch(/^Away from the screen: /);
    // Labels and phones are joined into one text, so one mention of the screen or of spinning for
    // any adult fails.
    expect([...labels, ...phones].join()).not.toMatch(/big screen|on the screen|spin/i);
  },
);

test('a note that somebody has written for the block stays', () => {
  const away = withTypes({ learning_game: { place: 'AWAY' } });
  // The note mentions the big screen on purpose: a rule that rewrites such words for AWAY blocks
  // must leave handwritten text alone.
  const game = aBlock('learning_game', { staff_notes: { T1: 'Big screen: off. Play outside' } });
  const { labels, phones } = toldOf(away, game);
  // Both the label and the phone line must equal the note exactly, without the “Away from the
  // screen” opening.
  expect([labels[0], phones[0]]).toEqual(Array(2).fill('Big screen: off. Play outside'));
});
