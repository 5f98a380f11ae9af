/*
 * Renders the run instructions of one block: the big screen's keys on one side, the leading
 * adult's cue cards on the other. The caller hands in keys and cues already chosen for the block
 * and its leader, so nothing is looked up here. The cue list is exported on its own because the
 * lesson panel shows the same cards.
 */
import type { WhoLeads } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { AdultCueCard } from '../../../rules/course/run/adult-cue-cards.ts';
import type { KeyGroup } from '../../../rules/course/run/live-keys.ts';
import styles from './RowDetails.module.css';

interface BlockHowToProps {
  controls: readonly KeyGroup[];
  who: WhoLeads;
  cues: readonly AdultCueCard[];
  /** The lesson that a template's cues are taken from. */
  teachFrom: string | null;
}

/**
 * Read only when there are no cues. A leader that is neither MENTOR nor SELF finds no entry, and
 * the ?? at the use then gives the general sentence about missing notes.
 */
const WITHOUT_ADULT: Readonly<Record<string, string>> = {
  MENTOR: 'The mentors lead this block.',
  SELF: 'The children work on their own in this block.',
};

/** The keys of the big screen, and what the leading adult does. */
export function BlockHowTo({ controls, who, cues, teachFrom }: BlockHowToProps) {
  // Each group becomes one paragraph. Within a group, does serves as the key, so two entries of
  // one group need different texts.
  return (
    <section class={styles.howTo} data-testid="block-how-to">
      <h3>How to run this block</h3>
      <div class={styles.columns}>
        {controls.length > 0 && (
          <div class={styles.part}>
            <h4>Controls</h4>
            {controls.map((group, line) => (
              <p key={line}>
                {group.map(({ keys, does }, i) => (
                  <span key={does}>
                    {i > 0 && ' · '}
                    {keys.map(key => (
                      <span key={key}>
                        <kbd>{key}</kbd>{' '}
                      </span>
                    ))}
                    {does}
                  </span>
                ))}
              </p>
            ))}
          </div>
        )}
        <div class={styles.part}>
          <h4>Teaching</h4>
          {teachFrom && <p class="muted small">From {teachFrom}</p>}
          {cues.length > 0 ? (
            <CueCards cues={cues} />
          ) : (
            <p>{WITHOUT_ADULT[who] ?? 'No notes for this block in this lesson.'}</p>
          )}
        </div>
      </div>
    </section>
  );
}

/**
 * Cards are keyed by adult, so a list should hold one card per adult.
 */
export function CueCards({ cues }: { cues: readonly AdultCueCard[] }) {
  return (
    <>
      {cues.map(({ adult, text, also }) => (
        <div key={adult} class={styles.cue}>
          <b>{adult}</b>
          <div>
            <p>{text}</p>
            {also && <p class="muted">No A3 today: {also}</p>}
          </div>
        </div>
      ))}
    </>
  );
}
