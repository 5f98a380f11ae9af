/*
 * Writes the eleven notes that adults took in class on the Saturdays of weeks 3 and 4. A list
 * holds what differs from note to note, and one helper adds ids, times, observer and block type
 * from the setting. The skill checks point at notes by their place, so the order of the list is
 * part of the data. Notes that ask for a check leave here as queued.
 */
import type { SuspectedItems } from '../../../rules/assessment/notes/observation-tags.ts';
import type {
  CheckTrigger,
  LiveObservation,
  ObserverRole,
} from '../../../rules/assessment/notes/observations.ts';
import { firstNameOf } from '../../../rules/model/first-name.ts';
import { childNo } from '../demo-children.ts';
import { type DemoSetting, type DemoWeek, onSaturday, recordOfChild } from './demo-setting.ts';

/**
 * What a row has to say. `clock`, `block`, `suspected` and `trigger` are short forms that get
 * rewritten; the picked fields go into the note as they are.
 */
type NoteFields = Pick<LiveObservation, 'signal_type' | 'skill_domains' | 'tags' | 'note'> & {
  clock: string;
  block: keyof typeof BLOCK_TYPES;
  suspected?: Partial<SuspectedItems>;
  /**
   * Has no status, because the helper sets QUEUED for whatever a row asks for.
   */
  trigger?: Omit<CheckTrigger, 'status'>;
};

/**
 * The role decides the seat, and the seat finds the teacher's id in the setting: A2 gives T2.
 */
const SEAT_OF_ROLE = { A1: 'T1', A2: 'T2', A3: 'T3' } as const;
/**
 * Its keys are the blocks a row may name, so a block without a type here does not compile.
 */
const BLOCK_TYPES = {
  blk_02: 'station_split',
  blk_03: 'station_split',
  blk_05: 'buddy_reading',
  blk_06: 'tiered_qa',
  blk_07: 'learning_game',
} as const;

export function demoClassNotes(setting: DemoSetting): LiveObservation[] {
  const note = demoClassNote.bind(null, setting);
  // The fourth and fifth notes, for children 13 and 11, are the ones that the checks refer to by
  // number. A row put in before them would shift those links, and the ids of what is made later.
  return [
    note(2, 3, 'A1', {
      clock: '09:24:15',
      block: 'blk_02',
      signal_type: 'SUSPECTED_GAP',
      skill_domains: ['sounds'],
      tags: ['th_to_t_d', 'word:thin'],
      suspected: { phonemes: ['th'], words: ['thin'] },
    }),
    note(7, 3, 'A3', {
      clock: '09:40:02',
      block: 'blk_02',
      signal_type: 'STRONG_PROGRESS',
      skill_domains: ['blend', 'read'],
      tags: ['clean_blending', 'read_without_dots'],
    }),
    note(2, 4, 'A1', {
      clock: '09:22:40',
      block: 'blk_02',
      signal_type: 'SUSPECTED_GAP',
      skill_domains: ['sounds'],
      tags: ['th_to_t_d', 'v_to_f_b'],
      suspected: { phonemes: ['th', 'v'], words: ['van'] },
    }),
    note(13, 4, 'A2', {
      clock: '10:12:09',
      block: 'blk_05',
      signal_type: 'SUSPECTED_GAP',
      skill_domains: ['blend', 'read'],
      tags: ['possible_memorisation', 'blending_slow'],
      suspected: { words: ['hen', 'ram'] },
      note: 'Read the familiar line fast, but froze on hen and ram when the dots were hidden.',
      trigger: {
        type: 'TYPE2_EGRA',
        mode: 'QUEUE_FOR_BUDDY',
        prefill_subtests: ['subtest2_sounds', 'subtest3_blend'],
      },
    }),
    note(11, 4, 'A3', {
      clock: '10:41:30',
      block: 'blk_06',
      signal_type: 'SUSPECTED_GAP',
      skill_domains: ['understand'],
      tags: ['inferential_gap'],
      trigger: {
        type: 'TYPE2_EGRA',
        mode: 'LAUNCH_NOW',
        prefill_subtests: ['subtest5_understand'],
      },
    }),
    note(7, 4, 'A3', {
      clock: '10:43:12',
      block: 'blk_06',
      signal_type: 'STRONG_PROGRESS',
      skill_domains: ['understand'],
      tags: ['strong_inference', 'ready_for_next_step'],
      trigger: { type: 'TYPE1_TARL', mode: 'QUEUE_NEXT_WEEK', prefill_subtests: [] },
    }),
    note(17, 4, 'A2', {
      clock: '09:31:55',
      block: 'blk_03',
      signal_type: 'SUSPECTED_GAP',
      skill_domains: ['blend'],
      tags: ['coda_vowel_added', 'word:bus'],
      suspected: { words: ['bus'] },
      trigger: {
        type: 'TYPE2_EGRA',
        mode: 'QUEUE_NEXT_WEEK',
        prefill_subtests: ['subtest3_blend'],
      },
    }),
    note(1, 4, 'A1', {
      clock: '09:18:03',
      block: 'blk_02',
      signal_type: 'SUSPECTED_GAP',
      skill_domains: ['letters'],
      tags: ['letter_b_d'],
      suspected: { letters: ['b', 'd'] },
    }),
    note(5, 4, 'A3', {
      clock: '10:15:44',
      block: 'blk_05',
      signal_type: 'LEARNING_NOTE',
      skill_domains: ['engagement'],
      tags: ['helped_buddy'],
      note: `Helped ${firstNameOf(childNo(setting.students, 14))} point to each word during buddy reading.`,
    }),
    note(12, 4, 'A1', {
      clock: '11:02:20',
      block: 'blk_07',
      signal_type: 'LEARNING_NOTE',
      skill_domains: ['engagement'],
      tags: ['needs_encouragement'],
      note: 'Quiet today; smiled during the song.',
    }),
    note(19, 4, 'A1', {
      clock: '09:26:31',
      block: 'blk_02',
      signal_type: 'LEARNING_NOTE',
      skill_domains: ['engagement'],
      tags: ['focused'],
    }),
  ];
}

function demoClassNote(
  setting: DemoSetting,
  child: number,
  week: DemoWeek,
  role: ObserverRole,
  { clock, block, suspected, trigger, ...fields }: NoteFields,
): LiveObservation {
  // The fourth row, 10:12:09 in week 4, becomes 2026-11-21T10:12:09.000Z, used both for the id and
  // for the record.
  const recorded_at = onSaturday(setting, week, clock);
  // The order of the spreads counts. Empty lists come before `suspected`, so the first row ends
  // with th under phonemes, thin under words, and nothing under letters and grammar. `fields`
  // comes last, but the short forms were taken out of it above, so it cannot put a trigger without
  // a status over the full one.
  return {
    ...recordOfChild(setting, child, recorded_at),
    session_id: setting.saturday[week].class_session_id,
    week_number: week,
    lesson_ref: `L0${week}`,
    observer_teacher_id: setting.teachers[SEAT_OF_ROLE[role]],
    observer_role: role,
    device_id: setting.device_id,
    recorded_at,
    block_instance_id: block,
    block_type: BLOCK_TYPES[block],
    suspected_items: { letters: [], phonemes: [], words: [], grammar: [], ...suspected },
    trigger: trigger ? { ...trigger, status: 'QUEUED' } : { type: 'NONE', prefill_subtests: [] },
    ...fields,
  };
}
