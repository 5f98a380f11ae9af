/*
 * Draws the card of a view that has something for the adults to say or do: the switch for whose
 * prompts to show, the actions with their tips, and then whatever extras the card brings. The
 * switch writes to a signal that belongs to the caller, which builds the card from it, so a press
 * comes back as a new card. Nothing is filtered here: the actions are drawn as they arrive.
 */
import type { Signal } from '@preact/signals';
import { isOneOf } from '../../../base/fields.ts';
import { adultOfLittleOnes } from '../../../rules/club/buddies/little-ones.ts';
import { seatName } from '../../../rules/club/sessions/session-adults.ts';
import { RED_ALERT_COLUMNS } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { AdultAlert, AdultCard, CardScope } from '../../../rules/course/run/adult-cards.ts';
import { STORY_TIP_SEATS } from '../../../rules/course/story/story-deck.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { ReturneeCatchup } from '../../buddies/ReturneeCatchup.tsx';
import type { RunDay } from '../run-day.ts';
import { LessonMaterial } from './LessonMaterial.tsx';
import { Line, Lines } from './Lines.tsx';
import styles from './Prompts.module.css';
import type { ViewPrompts } from './prompts-of-view.ts';
import { QuestionPrompts } from './QuestionPrompts.tsx';

interface PromptCardProps {
  day: RunDay;
  card: AdultCard;
  prompts: ViewPrompts;
  /**
   * Names the first chip, "Only …". Which row is marked as the reader's own comes with the card,
   * in mine.
   */
  seat: Seat;
  ownSeat: Seat | null;
  /**
   * Goes both ways: the chips read it to know which of them is pressed, and write it on a press.
   */
  scope: Signal<CardScope>;
}

export function PromptCard({ day, card, prompts, seat, ownSeat, scope }: PromptCardProps) {
  const { config, records, session, timeline } = day;
  const hasTwoAdults = timeline.staff_mode === '2_ADULTS';
  // The adult whose row carries the partner, tricky word and grammar tips: A2 when there are two
  // adults, otherwise A3. If that row is not among the actions, its tips are not shown either.
  const partner = hasTwoAdults ? 'A2' : 'A3';
  // Without "as const" the values would widen to plain strings, and the press handler could not
  // store them in the scope. The second label follows the staff: "Both" for two adults, "All
  // three" otherwise.
  const scopes = [
    ['MINE', `Only ${seatLabel(seat)}`],
    ['ALL', hasTwoAdults ? 'Both' : 'All three'],
  ] as const;
  // Most extras depend on what the card holds, but the catch-up for returnees depends on the
  // screen and appears on P5 alone. The red alert has no test because each card has one. The
  // heading "Children" needs at least one child, or it would stand over an empty list.
  return (
    <>
      <div role="group" aria-label="Whose prompts" class={`${styles.buttons} ${styles.parted}`}>
        {scopes.map(([value, label]) => (
          <ToggleChip
            key={value}
            pressed={scope.value === value}
            data-testid={`prompt-scope-${value}`}
            onValue={() => {
              // Sets the chip's own value and ignores what the chip reports, so a press on the
              // chip that is already on changes nothing and one of the two stays chosen.
              scope.value = value;
            }}
          >
            {label}
          </ToggleChip>
        ))}
      </div>
      <ul class={styles.items}>
        {card.actions.map(({ adult, seat: ofAdult, text, mine }) => (
          <li key={adult} class={styles.action} data-testid={`prompt-${adult}`} data-mine={mine}>
            <b>{seatName(session, ofAdult, records.teachers, ownSeat)}</b>
            <p>{text}</p>
            <div class={styles.tips}>
              {adult === partner && (
                <>
                  <Line text={card.partner} testid="prompt-partner" />
                  <Line text={card.tricky_note} testid="prompt-tricky-note" />
                  {card.grammar?.map(line => (
                    <Line key={line} text={line} testid="prompt-grammar" />
                  ))}
                </>
              )}
              {adult === 'A1' && <Line text={card.talk?.completion} testid="prompt-completion" />}
              {isOneOf(STORY_TIP_SEATS, adult) && (
                <Line text={card.talk?.expand} testid="prompt-expand" />
              )}
            </div>
          </li>
        ))}
      </ul>
      <Lines lines={prompts.added} testid="prompt-added" />
      <Line text={prompts.settings} testid="prompt-settings" />
      {card.plan_notes.length > 0 && (
        <div class={styles.box} data-testid="prompt-plan-notes">
          <b>Changed for today:</b>
          <Lines lines={card.plan_notes} />
        </div>
      )}
      {card.screen_id === 'P5' && (
        <ReturneeCatchup
          current={session}
          students={records.students}
          sessions={records.sessions}
          teams={records.teams}
          config={config}
          keeper={adultOfLittleOnes(day.timeline.staff_mode)}
        />
      )}
      {card.qa && <QuestionPrompts qa={card.qa} />}
      <LessonMaterial material={card} />
      <RedAlert alert={card.alert} />
      {card.students.length > 0 && (
        <div class={styles.children}>
          <h3>Children</h3>
          <ul class={styles.lines} data-testid="prompt-students">
            {card.students.map(({ key, label, text }) => (
              <li key={key}>
                <b>{label}:</b> {text}
              </li>
            ))}
          </ul>
        </div>
      )}
    </>
  );
}

/**
 * The accent brings its two lines together, what to let go and what to watch, under the headings
 * from RED_ALERT_COLUMNS. Without it the teacher's line and the notes remain. Each note is its own
 * key, so the notes must differ.
 */
function RedAlert({ alert: { teacher, notes, accent } }: { alert: AdultAlert }) {
  return (
    <div class={`${styles.box} ${styles.redAlert}`} data-testid="prompt-red-alert">
      <p>
        <b>Red alert:</b> {teacher}
      </p>
      {notes.map(note => (
        <p key={note}>{note}</p>
      ))}
      {accent && (
        <>
          <p data-testid="prompt-let-go">
            <b>{RED_ALERT_COLUMNS.let_go}:</b> {accent.let_go}
          </p>
          <p data-testid="prompt-watch">
            <b>{RED_ALERT_COLUMNS.watch}:</b> {accent.watch}
          </p>
        </>
      )}
    </div>
  );
}
