import type { IrrScript } from './practice-script.ts';

/** Score cards name this version: change any word and the script needs a new id. */
export const IRR_PRACTICE_V1: IrrScript = {
  script_id: 'IRR_PRACTICE_V1',
  needs_review: 'Draft: an experienced assessor still has to try this script.',
  title: 'The mango tree',
  parts: [
    {
      subtask: 'PARAGRAPH',
      title: 'Passage',
      tokens: [
        ...'Obi found a small seed behind his house.'.split(' '),
        ...'This little seed grew into a tree.'.split(' '),
        ...'It pushed its way past the low wall.'.split(' '),
        ...'Birds came to the tree to sing.'.split(' '),
        ...'Its mangoes fed the whole village.'.split(' '),
      ],
      line_breaks: [7, 14, 22, 29, 35],
      watch: [
        { index: 8, tag_hint: 'A-th', note: 'This (/ð/ -> [d])' },
        { index: 26, tag_hint: 'A-th', note: 'the (/ð/ -> [d])' },
      ],
    },
    {
      subtask: 'NONWORD',
      title: 'Made-up words',
      tokens: ['tib', 'mog', 'pez', 'dut', 'lan'],
      line_breaks: [4],
    },
  ],
  reader_tips: [
    'Read like a child of about 8: not fast, one word after the other.',
    'Say the practice mistakes in your normal voice. Don’t stress them, and don’t look up.',
    'Read every other word normally, with every sound in it.',
  ],
  reader_lines: [
    {
      subtask: 'PARAGRAPH',
      line: 1,
      say: 'Obi found a small seed behind his house.',
      direction: 'Read the whole line normally.',
    },
    {
      subtask: 'PARAGRAPH',
      line: 2,
      say: 'Dis little seed grow… grew into a tree.',
      direction: 'Say “dis” for “This”. Say “grow”, stop, put it right yourself: “grew”. Go on.',
    },
    {
      subtask: 'PARAGRAPH',
      line: 3,
      say: 'It pushed its way pas the low wall.',
      direction: 'Leave out the t of “past”. Say all the other endings.',
    },
    {
      subtask: 'PARAGRAPH',
      line: 4,
      say: '(nothing)',
      direction: 'Jump over this line, as if your eyes slipped. Go straight on with line 5.',
    },
    {
      subtask: 'PARAGRAPH',
      line: 5,
      say: 'Its mangoes fed the whole …',
      direction:
        'Stop before “village”. Say nothing and count to 4 in your head. Then say “I don’t know”.',
    },
    {
      subtask: 'NONWORD',
      line: 1,
      say: 'tib, m – o – g, pez, dut, lan',
      direction: 'Say the three sounds of “mog” apart and never the whole word. Read the others.',
    },
  ],
  scenes: [
    {
      id: 'accent-this',
      kind: 'ACCENT',
      subtask: 'PARAGRAPH',
      item_indexes: [8],
      reader_does: 'Says “dis” for “This”.',
      standard: 'Right, tagged A-th (accent).',
      how_to_mark: 'Long-press “This” and pick A-th.',
      reason:
        'The child read the word and said it with an Igbo accent. An accent tag counts as right.',
      marking: { kind: 'items', actions: [{ index: 8, action: { kind: 'accent', tag: 'A-th' } }] },
    },
    {
      id: 'self-correct-grew',
      kind: 'SELF_CORRECTION',
      subtask: 'PARAGRAPH',
      item_indexes: [11],
      reader_does: 'Says “grow”, stops and says “grew”.',
      standard: 'Self-corrected: counts as right.',
      how_to_mark: 'Tap “grew” at the mistake and tap it again when the reader puts it right.',
      reason: 'A child who finds a mistake without help can read the word.',
      marking: {
        kind: 'items',
        actions: [
          { index: 11, action: { kind: 'tap' } },
          { index: 11, action: { kind: 'tap' } },
        ],
      },
    },
    {
      id: 'coda-past',
      kind: 'CODA_DROP',
      subtask: 'PARAGRAPH',
      item_indexes: [19],
      reader_does: 'Says “pas” for “past”.',
      standard: 'Wrong, tagged E-cd (last consonant dropped).',
      how_to_mark: 'Long-press “past” and pick E-cd.',
      reason: 'A sound of the word is missing. That is a reading error and not an accent.',
      marking: { kind: 'items', actions: [{ index: 19, action: { kind: 'error', tag: 'E-cd' } }] },
    },
    {
      id: 'skip-line-4',
      kind: 'SKIPPED_LINE',
      subtask: 'PARAGRAPH',
      item_indexes: [23, 24, 25, 26, 27, 28, 29],
      reader_does: 'Goes from line 3 straight to line 5.',
      standard: 'Line skipped: all 7 words are wrong.',
      how_to_mark: 'Press “skip” beside line 4. Don’t tap its words one by one.',
      reason: 'The child did not read these words, and the mark shows that it lost its place.',
      marking: { kind: 'skip_line', line: 4 },
    },
    {
      id: 'hesitation-village',
      kind: 'HESITATION_3S',
      subtask: 'PARAGRAPH',
      item_indexes: [35],
      reader_does: 'Stops before “village” for more than 3 seconds.',
      standard: 'Wrong, tagged 3s.',
      how_to_mark: 'Count 3 seconds, then long-press “village.” and pick 3s.',
      reason:
        'After 3 seconds without an answer the word counts as not read, whatever comes later.',
      marking: { kind: 'items', actions: [{ index: 35, action: { kind: 'hesitation' } }] },
    },
    {
      id: 'unblended-mog',
      kind: 'UNBLENDED_NONWORD',
      subtask: 'NONWORD',
      item_indexes: [1],
      reader_does: 'Says “m – o – g” and never “mog”.',
      standard: 'Wrong, tagged E-nm (sounds not blended).',
      how_to_mark: 'Long-press “mog” and pick E-nm.',
      reason:
        'Made-up words show whether a child can blend. Three right sounds are not yet a word.',
      marking: { kind: 'items', actions: [{ index: 1, action: { kind: 'error', tag: 'E-nm' } }] },
    },
  ],
};
