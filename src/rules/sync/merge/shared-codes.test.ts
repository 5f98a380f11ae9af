import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { chosenSide } from './conflicts.ts';
import { mergeBundle } from './merge-bundle.ts';
import { mergeNotices } from './merge-notices.ts';
import { settleMerge } from './settle-merge.ts';

const child = (student_id: string, display_name: string, time: string) =>
  aChild({ student_id, display_name, learner_code: 'ZLM-029', created_at: at(time) });

test('a child who has read keeps the code, and the device that didn’t decide hears of the other’s new one', () => {
  const sade = child('sade', 'Sade', '08:00');
  const tari = { ...child('tari', 'Tari', '09:00'), last_assessed_at: at('10:00') };
  const [laptop, phone] = [aState({ students: [tari] }), aState({ students: [sade] })];

  const list = aBundle(laptop, 'ROSTER');
  const onPhone = mergeBundle(phone, list, true);
  const onLaptop = mergeBundle(laptop, aBundle(phone, 'ROSTER'));
  if (!onPhone.ok || !onLaptop.ok) throw new Error('not merged');
  const keepers = [onPhone, onLaptop].map(({ report: { conflicts } }) =>
    conflicts.map(
      conflict =>
        conflict[chosenSide(conflict, new Map()) === 'LOCAL' ? 'local' : 'incoming'].student_id,
    ),
  );
  expect(keepers).toEqual([['tari'], ['tari']]);

  // The adult there chooses the other one.
  const choices = new Map([['code:tari', 'LOCAL'] as const]);
  const { state } = settleMerge(phone, list, onPhone, choices, at('11:00'));
  const bundle = aBundle(state, 'ROSTER');
  const result = mergeBundle(laptop, bundle);
  expect(mergeNotices({ local: laptop, bundle, result })).toEqual([
    'Tari has a new learner code: ZLM-030. ZLM-029 is now Sade’s. Correct it on papers that are not typed in yet.',
  ]);
  expect(mergeNotices({ local: state, bundle, result: mergeBundle(state, bundle) })).toEqual([]);
});

test('a new code from the other device that is taken here is not named: the adult is asked about it', () => {
  const [sade, tari] = [child('sade', 'Sade', '08:00'), child('tari', 'Tari', '09:00')];
  const local = aState({ students: [{ ...sade, learner_code: 'ZLM-030' }, tari] });
  const recoded = { ...tari, learner_code: 'ZLM-030', learner_code_at: at('10:00') };
  const bundle = aBundle({ students: [recoded] }, 'ROSTER');
  const result = mergeBundle(local, bundle);
  expect(result).toMatchObject({ report: { conflicts: [{ new_code: 'ZLM-031' }] } });
  expect(mergeNotices({ local, bundle, result })).toEqual([]);
});
