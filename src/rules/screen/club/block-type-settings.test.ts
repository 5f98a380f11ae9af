/*
 * Checks that the settings of the built-in block types have an effect, and that switched-off tools
 * and deleted types stay away from the screen. Each case makes a day from a small plan and config,
 * takes the view of its first stop and looks at the slot that comes out. The settings are read
 * from the catalogue itself, so a setting added there is tested without a change here, as long as
 * another value can be found for it.
 */
import { expect, test } from 'vitest';
import { aPlanOf, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { bookCircleStripOn } from '../../course/buddies/mentors.ts';
import { WIDGET_TYPES } from '../../course/lesson/lesson-script.ts';
import {
  BLOCK_TYPES,
  type BuiltinBlockType,
} from '../../course/plan/block-types/block-catalogue.ts';
import {
  convertRemovedTypes,
  PER_BLOCK_KEYS,
} from '../../course/plan/block-types/block-type-effects.ts';
import type { BlockField, SettingValue } from '../../course/plan/block-types/block-type-record.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import { classTimelines } from '../../course/plan/classes/class-timelines.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { clubViewOf } from './club-day.ts';
import { clubSlotOf } from './club-slot.ts';
import { splitBoardOf } from './split-board.ts';
import type { SplitSlot } from './stage-slot.ts';

/** Its sounds come into the warm-up. */
const APPROVED_PLAN = aPlanOf(aSkillCheck(), {
  decision: 'APPROVED',
  targeted_items: { phonemes_to_flash: ['m'], words_for_chain: [] },
});

/**
 * Sample values by field id. They win over a field's own options.
 */
const LISTS: Readonly<Partial<Record<string, SettingValue>>> = {
  cards_add: ['s'],
  cards_remove: ['g'],
  tools_off: ['SOUND_BUTTONS'],
  qa_off: ['MORAL'],
};

/**
 * A switch is flipped, a listed id takes its sample, and a choice takes its last option. A choice
 * that already starts at its last option would come out unchanged, and the comparison below would
 * fail.
 */
function otherValue({ id, value, options }: BlockField): SettingValue | undefined {
  return typeof value === 'boolean' ? !value : (LISTS[id] ?? options?.at(-1));
}

/** What a block of the type shows the class, tells the adults, and says on its rows of the plan. */
function meaningOf(type: BuiltinBlockType, config: NonNullable<TypesConfig>) {
  const plan = aPlan([aBlock(type)]);
  const day = aClubDay(plan.blocks, {
    config,
    session: { week_number: 6 },
    records: { students: [aChild()], plans: [APPROVED_PLAN] },
  });
  const view = clubViewOf(day, day.run.stops[0]!);
  // A setting may touch just one of these, such as the adults' notes, so all three are compared
  // together.
  return {
    screen: clubSlotOf(day, view, null),
    adults: [view.content.notes, view.content.added, bookCircleStripOn(view.block!)],
    rows: [...classTimelines(plan, view.lessons, { blockTypes: day.config })],
  };
}

/**
 * One case for each setting of each type, with the label first because it names the test. Keys
 * that are set for each block are left out, since the club's starting value is what gets edited
 * here.
 */
const settings = BLOCK_TYPES.flatMap(type =>
  BUILTIN_BLOCK_TYPES[type].fields
    .filter(({ id }) => !PER_BLOCK_KEYS.includes(id))
    .map(field => [`${type}: ${field.label}`, type, field] as const),
);

/** The club's settings after an edit of where a setting starts. */
function startingAs(type: BuiltinBlockType, changed: string, value: SettingValue) {
  // The fields are copied, as the built-in catalogue is shared by all the cases.
  const fields = BUILTIN_BLOCK_TYPES[type].fields.map(field =>
    field.id === changed ? { ...field, value } : field,
  );
  return withTypes({ [type]: { fields } });
}

test.each(settings)('%s changes what a session shows or says', (_, type, field) => {
  const edited = startingAs(type, field.id, otherValue(field)!);
  // The other side also configures the type, but without an edit, so the changed field is the one
  // difference in the input.
  expect(meaningOf(type, edited)).not.toEqual(meaningOf(type, withTypes({ [type]: {} })));
});

test.each(WIDGET_TYPES)('left out by the club, %s is no tool of the board', tool => {
  const config = startingAs('station_split', 'tools_off', [tool]);
  for (const left_group of ['B1', 'B2'] as const) {
    // Which tools a board has depends on the lesson, so both groups are tried in each of 11 weeks:
    // 22 boards for each tool.
    for (let week_number = 2; week_number <= 12; week_number += 1) {
      const split = aBlock('station_split', { content: { left_group } });
      const day = aClubDay([split], { config, session: { week_number } });
      const slot = clubSlotOf(day, clubViewOf(day, day.run.stops[0]!), null) as SplitSlot;
      const { tools } = splitBoardOf(slot, day.seasons.seasonOf(slot.season));
      // A board keeps its only tool, and a review lesson its review.
      const others = tools.filter(other => !('review' in other));
      // Kinds are counted, not tools: two tools of one kind make a set of size 1. Such a board is
      // passed over, because its one kind may be the very tool that was switched off.
      const types = new Set(others.map(({ type }) => type));
      if (types.size > 1)
        expect([...types], `${left_group} week ${week_number}`).not.toContain(tool);
    }
  }
});

// The planned case sets the run to undefined, which leaves the session with a plan but no run of
// it.
test.each([
  ['running', {}],
  ['planned', { timeline_run: undefined }],
])(
  'in a %s session a deleted type shows a card, and its own screen once it is back',
  (_, given) => {
    const deleted = withTypes({ storytelling: { removed_at: '2026-01-10T10:00:00.000Z' } });
    const story = aPlan([aBlock('storytelling')]);
    const shown = (plan: LessonPlan, config: Partial<ClubConfig>) => {
      const day = aClubDay(plan.blocks, { config, session: { club_plan: plan, ...given } });
      const view = clubViewOf(day, day.run.stops[0]!);
      return [view.view, clubSlotOf(day, view, null).kind];
    };
    // The plan still names the deleted type here, so the card comes from the config alone.
    expect(shown(story, deleted)).toEqual(['CUSTOM', 'CARD']);
    // The plan is converted while the type is deleted, then read with a config that no longer
    // deletes it. The conversion must keep enough of the block for its story to return.
    expect(shown(convertRemovedTypes(deleted, story), {})).toEqual(['P2', 'STORY']);
  },
);
