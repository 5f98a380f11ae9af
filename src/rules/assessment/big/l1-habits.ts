import { type ErrorTag, L1_FLAGS, type L1Flag } from '../../model/club-constants.ts';
import { assessmentTagCounts } from '../marks/scoring.ts';
import { gateFormOf } from './wave-bundle.ts';
import type { WaveRunContent, WaveRunState } from './wave-state.ts';

export interface L1FlagRule {
  scoring: 'NOT_PENALISED' | 'PENALISED_IF_UNRECOGNISABLE' | 'PENALISED_AFTER_ONE_REMINDER';
  /** The marking tag that shows the habit. */
  tag: ErrorTag;
}

/** Sound habits of children who speak Igbo first. */
export const L1_FLAG_RULES: Readonly<Record<L1Flag, L1FlagRule>> = {
  'L1-TH': { scoring: 'NOT_PENALISED', tag: 'A-th' },
  'L1-EP': { scoring: 'PENALISED_IF_UNRECOGNISABLE', tag: 'E-ep' },
  'L1-VOW': { scoring: 'NOT_PENALISED', tag: 'A-vw' },
  'L1-LET': { scoring: 'PENALISED_AFTER_ONE_REMINDER', tag: 'E-nm' },
};

export const L1_FLAG_HELP: Readonly<
  Record<L1Flag, { name: string; when: string; scoring: string }>
> = {
  'L1-TH': {
    name: 'th sound',
    when: 'Said “t” or “d” for th (“tree” for three, “dis” for this).',
    scoring: 'Never marked wrong: th is shown, not corrected.',
  },
  'L1-EP': {
    name: 'Extra vowel',
    when: 'Added a vowel at the end or between sounds (“stop” as “sitopu”).',
    scoring: 'Right if you could still tell the word; wrong only if you could not.',
  },
  'L1-VOW': {
    name: 'Vowel sound',
    when: 'Igbo-style vowels (“cup” like “cop”, “sit” like “seat”).',
    scoring: 'Not marked wrong while the word is clear.',
  },
  'L1-LET': {
    name: 'Letter names',
    when: 'Said letter names, not sounds (“bee” for b).',
    scoring: 'Wrong after one reminder to say the sound.',
  },
};

/** The habits that are ticked when the wrap-up opens: as the adult left them, else as suggested. */
export function l1FlagsToShow(content: WaveRunContent, run: WaveRunState): L1Flag[] {
  return run.l1_flags_noted ? run.l1_flags : suggestedL1Flags(content, run);
}

/** The habits that the marks of the run point to. */
export function suggestedL1Flags({ form }: WaveRunContent, run: WaveRunState): L1Flag[] {
  const counts = assessmentTagCounts(gateFormOf(form), run.gate.subtasks);
  return L1_FLAGS.filter(
    flag =>
      counts[L1_FLAG_RULES[flag].tag] > 0 || (flag === 'L1-LET' && run.letter_name_prompts > 0),
  );
}
