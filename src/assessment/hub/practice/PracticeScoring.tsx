/*
 * Lets an adult mark the practice passage and turns the marks into a score card. Each part of the
 * built-in script has a grid and a signal that holds its marks; "Done" joins them into one card.
 * The card is then saved into today's run on this device or, failing that, shown as QR codes. The
 * codes signal decides whether the sheet or the card is drawn, and the marks outlive the switch in
 * both directions.
 */
import { type Signal, signal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { qrImageUrl } from '../../../base/qr-picture.ts';
import {
  isRunHere,
  saveIrrCard,
  todaysIrrRun,
} from '../../../data/assessment/scoring-practice-data.ts';
import {
  editMark,
  type ItemMark,
  skipLine,
  unskipLine,
} from '../../../rules/assessment/marks/marks.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import type { IrrScoreCard } from '../../../rules/assessment/practice/agreement.ts';
import { IRR_PRACTICE_V1 } from '../../../rules/assessment/practice/built-in-script.ts';
import {
  type PracticePart,
  partLines,
} from '../../../rules/assessment/practice/practice-script.ts';
import { irrCardQrChunks } from '../../../rules/assessment/practice/score-card-code.ts';
import { focusGridItem } from '../../../rules/assessment/run-view/grid-focus.ts';
import { markPlace, replaceRoute } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useKept, useKeptSignal } from '../../../shell/session/use-kept.ts';
import { useAwakeScreen } from '../../../shell/use-awake-screen.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useAction } from '../../../ui/use-action.ts';
import { ScoreGrid } from '../../runs/grid/ScoreGrid.tsx';
import { WhatIsWrong } from '../../runs/parts/WhatIsWrong.tsx';
import styles from './Practice.module.css';
import { ScoreCardCodes } from './ScoreCardCodes.tsx';

/**
 * One part of the script with the marks made in it. Word indexes count within the part, so a mark
 * also needs the subtask to tell which word it means.
 */
interface MarkedPart {
  part: PracticePart;
  marks: Signal<readonly ItemMark[]>;
}

interface Props {
  room: string;
  /**
   * Gives the tag dictionary and the hesitation time. The words come from the built-in script.
   */
  bundle: PlacementBundle;
  /** The marks stay: the passage is not read again for a code that was mistyped. */
  onRoom: (code: string) => void;
}

/** The marks live only here: they leave as a score card, and no child's record knows of them. */
export function PracticeScoring({ room, bundle, onRoom }: Props) {
  const page = useRef<HTMLDivElement>(null);
  // Made once and kept, because new signals on a later render would empty the sheet.
  const parts = useKept('marks', () =>
    IRR_PRACTICE_V1.parts.map((part): MarkedPart => ({ part, marks: signal([]) })),
  );
  // Null while the sheet is shown. A card with no images has been saved on this device; otherwise
  // there is one image for each QR code.
  const codes = useKeptSignal<{ card: IrrScoreCard; images: string[] } | null>('codes', null);
  const { run, isBusy, failure } = useAction();
  useAwakeScreen(true);

  // Every grid takes the keyboard when it is drawn, but the reader starts with the first.
  useLayoutEffect(() => {
    // Depends on codes because the sheet is drawn anew after "Change my marks" and needs its focus
    // again. While the card is shown there is no sheet, and null is passed on.
    const first = page.current?.querySelector<HTMLElement>('[data-testid="score-grid"]');
    focusGridItem(first ?? null, 0, false);
  }, [codes.value]);

  // Takes the room as an argument and not from the props: after a corrected code it runs at once,
  // when the room prop of this render is still the old one.
  async function finish(room_code: string): Promise<void> {
    const { teacher, cohort } = session;
    if (!teacher) return;
    // Marks are joined in the order of the script's parts, not of the taps. Tapping "mog" among
    // the made-up words and then "past" in the passage gives a card with "past" first.
    const card: IrrScoreCard = {
      room_code,
      script_id: IRR_PRACTICE_V1.script_id,
      seat: teacher.seat,
      name: teacher.display_name,
      submitted_at: nowIso(),
      marks: parts.flatMap(({ marks }) => marks.value),
    };
    // Noted before the awaits below, during which the user may leave the page.
    const isStillHere = markPlace();
    const isLead = session.can('irr.lead');
    const own = cohort && (await todaysIrrRun(cohort.cohort_id, room_code));
    // Looks for today's run of this room first. A lead teacher may save into it in any case,
    // others only when isRunHere agrees, so a copy from another device does not take their scores.
    // A save that answers "not ok" falls through to the QR codes; one that throws shows as the
    // action's failure, and the marks stay for another "Done".
    if (own && (isLead || (await isRunHere(own))) && (await saveIrrCard(own, card)).ok) {
      // The others' marks are for lead teachers only.
      if (!isLead) codes.value = { card, images: [] };
      // Back would lead to an empty sheet, whose “Done” replaces these marks.
      else if (isStillHere()) replaceRoute('/irr/run', { id: own.irr_run_id });
      return;
    }
    // Reached when no run here took the card. It is cut into as many codes as it needs.
    const chunks = await irrCardQrChunks(card, cohort);
    codes.value = { card, images: chunks.map(qrImageUrl) };
  }

  // Stands after all hooks, which have to be called in the same order on each render.
  if (codes.value) {
    return (
      <ScoreCardCodes
        key={codes.value.card.submitted_at}
        {...codes.value}
        failure={failure}
        onChangeMarks={() => {
          // Clears only the card. The marks are in parts, so the sheet comes back as it was left.
          codes.value = null;
        }}
        onRoom={code => {
          // The room changes first, for the sheet's banner, and then a new card is made for the
          // new code. This may now find the run on this device, and then the codes give way to
          // "Your scores are in".
          onRoom(code);
          void run(null, () => finish(code));
        }}
      />
    );
  }
  return (
    <div ref={page} class={styles.scoring}>
      <Alert tone="careful" data-testid="irr-banner">
        <p>
          <b>Practice · room {room}</b> · not a real child. Nothing here goes into any record.
        </p>
      </Alert>
      <p>
        Listen to the reader and score as you would a child. <b>Tap a word</b> that is wrong.
        Long-press for accent and error tags. Do not look at the other teachers' screens.
      </p>
      {parts.map(marked => (
        <PartGrid key={marked.part.subtask} {...marked} bundle={bundle} disabled={isBusy} />
      ))}
      <WhatIsWrong />
      {failure && <Alert tone="alert">{failure}</Alert>}
      <Button
        class={styles.done}
        variant="primary"
        size="large"
        busy={isBusy}
        onClick={() => run(null, () => finish(room))}
      >
        Done
      </Button>
    </div>
  );
}

/**
 * The grid is disabled while "Done" is at work, so the sheet keeps showing what the card holds.
 */
function PartGrid(props: MarkedPart & { bundle: PlacementBundle; disabled: boolean }) {
  const { part, marks, bundle, disabled } = props;
  const { subtask, title, tokens } = part;
  const isMadeUp = subtask === 'NONWORD';
  return (
    <div>
      <h2>{title}</h2>
      <ScoreGrid
        label={title}
        tokens={tokens}
        lines={partLines(part)}
        marks={marks}
        dict={bundle.igbo_tag_dictionary}
        layout={isMadeUp ? 'tiles' : 'text'}
        columns={5}
        size={isMadeUp ? 'word' : 'text'}
        watch={new Map(part.watch?.map(entry => [entry.index, entry]))}
        beat={session.cohort?.config.hesitation_bar ?? true}
        beatSeconds={bundle.scoring_rules.hesitation_timeout_sec}
        disabled={disabled}
        onItem={(index, action) => {
          // Puts a new list into the signal, since a change inside the old list would not redraw
          // the grid.
          marks.value = editMark(marks.value, subtask, index, tokens[index] ?? '', action);
        }}
        onSkipLine={(line, skip) => {
          // The list holds marks of this part only, so the line number is enough to take a skip
          // back.
          marks.value = skip
            ? skipLine(marks.value, subtask, tokens, line)
            : unskipLine(marks.value, line);
        }}
      />
    </div>
  );
}
