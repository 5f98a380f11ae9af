import { useMemo } from 'preact/hooks';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { type ReturneeFacts, returneeRows } from '../../rules/club/buddies/returnee-rows.ts';
import type { BuddyHelper } from '../../rules/course/buddies/returnee-helpers.ts';
import { RETURNEE_MEANING } from '../../rules/course/buddies/returnees.ts';
import { TRACK_NAMES } from '../../rules/model/tracks.ts';
import { Icon } from '../../ui/Icon.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { childNames } from './child-names.ts';
import styles from './ReturneeCatchup.module.css';

const PLACES: Readonly<Record<BuddyHelper['kind'], string>> = {
  BUDDY: 'with buddy ',
  LEADS: 'is a buddy today',
  A3: 'with A3',
  NONE: 'not on the buddy list',
};

/** For the adults only; nothing at all when nobody is back after a week away. */
export function ReturneeCatchup(facts: ReturneeFacts) {
  const { current, students, sessions, config } = facts;
  const rows = useMemo(
    () => returneeRows(facts, seasonRegistry.seasonForWeek(config, current.week_number)),
    [current, students, sessions, config],
  );
  if (rows.length === 0) return null;
  const nameOf = childNames(students);
  return (
    <Card
      title={
        <>
          <Icon name="undo" /> Returnees ({rows.length}) · {RETURNEE_MEANING}
        </>
      }
      class={styles.panel}
      data-testid="returnee-catchup"
    >
      <p class="muted">Teacher only: the big screen never shows who was away.</p>
      <ul class={styles.rows}>
        {rows.map(({ student_id, track, helper, text }) => (
          <li key={student_id} class={styles.row} data-track={track} data-testid="returnee-row">
            <p>
              <b>{nameOf(student_id)}</b> ({TRACK_NAMES[track]}) ·{' '}
              <span data-testid="returnee-helper">
                {PLACES[helper.kind]}
                {helper.kind === 'BUDDY' && <b>{nameOf(helper.buddy_id)}</b>}
              </span>
            </p>
            {text?.sounds && <p data-testid="returnee-sounds">{text.sounds}</p>}
            {text?.words && <p data-testid="returnee-words">{text.words}</p>}
            <p class="muted small">{text?.how ?? 'No lesson last week to catch up on.'}</p>
          </li>
        ))}
      </ul>
    </Card>
  );
}
