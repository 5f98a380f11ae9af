/*
 * Holds everything that belongs to one big-assessment sheet and switches between its top and its
 * sections. The top, the round, the form, the written level and the typing are separate kept
 * signals. `start` checks the choices, builds the content and sets `begun`, which brings up the
 * sections; clearing it returns to the top with the other answers still filled in.
 */
import { waveBundle } from '../../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../../content/assessment/placement.ts';
import { waveFormOf } from '../../../../rules/assessment/big/wave-bundle.ts';
import { waveRunContent } from '../../../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent } from '../../../../rules/assessment/big/wave-state.ts';
import { WAVE_NAMES } from '../../../../rules/assessment/big/wave-texts.ts';
import { newWavePaperProgress } from '../../../../rules/assessment/paper/wave-paper-progress.ts';
import { FORM_LABELS } from '../../../../rules/assessment/placement/placement-cards.ts';
import {
  WAVE_FORMS,
  WAVES,
  type Wave,
  type WaveFormId,
} from '../../../../rules/model/club-constants.ts';
import { Link } from '../../../../shell/routing/Link.tsx';
import { href } from '../../../../shell/routing/router.ts';
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { RadioGroup } from '../../../../ui/fields/RadioGroup.tsx';
import { PageHeader } from '../../../../ui/layout/PageHeader.tsx';
import { Alert } from '../../../../ui/status/Alert.tsx';
import { boxOf } from '../box-of.ts';
import type { WrittenLevel } from '../CheckAndSave.tsx';
import type { PaperChild } from '../open-paper.ts';
import { PaperHeader } from '../PaperHeader.tsx';
import { SheetTyping, type WaveTyping } from '../sheet-typing.ts';
import { newPaperTop, TopOfPaper } from '../TopOfPaper.tsx';
import { boardOfSheet } from '../way-on.ts';
import { WaveSheetSections } from './WaveSheetSections.tsx';

/**
 * Kept as a pair, because the progress was begun with this very content and the sections need
 * both.
 */
interface OpenSheet {
  sheet: WaveTyping;
  content: WaveRunContent;
}

/** A big-assessment record sheet: its top, then its sections. */
export function WaveSheet({ title, paper }: { title: string; paper: PaperChild }) {
  // Handed to `TopOfPaper` as a signal, which writes the answers into it. The sections get its
  // plain value instead.
  const top = useKeptSignal('top', newPaperTop());
  // Each signal has its own key within the sheet, so two of them must not share a name.
  const chosenRound = useKeptSignal<Wave | null>('round', null);
  const chosenForm = useKeptSignal<WaveFormId | null>('form', null);
  const begun = useKeptSignal<OpenSheet | null>('typing', null);
  // Held here and not in the check itself, which goes away when the adult steps back to a section.
  // The choice is still there on return.
  const writtenLevel = useKeptSignal<WrittenLevel>('level', 'NONE');
  // Reading `.value` here subscribes the sheet, so a choice or the start of typing draws it again.
  const [round, form, typing] = [chosenRound.value, chosenForm.value, begun.value];
  // Stays below the hooks, which must run at each drawing, whether the forms loaded or not.
  if (!placementBundle.ok || !waveBundle.ok) {
    return (
      <>
        <PageHeader title={title} />
        <Alert tone="alert">The big assessment forms did not load.</Alert>
      </>
    );
  }
  const [placement, forms] = [placementBundle.bundle, waveBundle.bundle];

  // Runs after `TopOfPaper` has fixed the date and found no problem with it. A string is shown to
  // the adult and leaves the top open; null means the sections are up.
  const start = () => {
    if (!round) return 'Tick Baseline, Midline or Endline as on the paper.';
    if (!form) return 'Choose the form written on the paper.';
    const content = waveRunContent(placement, waveFormOf(forms, form));
    // Reads `agreed` from the signal when called, not from an earlier drawing. The time comes in
    // as `at`.
    const begin = (at: string) => newWavePaperProgress(content, round, form, top.value.agreed, at);
    // A new `SheetTyping` each time: after going back to the top, starting again begins with fresh
    // progress, even if round and form are unchanged.
    begun.value = { sheet: new SheetTyping(begin), content };
    return null;
  };
  // The header gets the round, form and date only while typing. At the top they are still open to
  // change.
  return (
    <>
      <PaperHeader
        title={title}
        paper={paper}
        sheet={typing && round && form && { round: WAVE_NAMES[round], form, date: top.value.date }}
        data-testid="wave-paper-header"
      />
      {typing ? (
        <WaveSheetSections
          content={typing.content}
          paper={paper}
          top={top.value}
          writtenLevel={writtenLevel}
          typing={typing.sheet}
          onTop={() => {
            // Only the typing is dropped. Round, form, date and written level have their own
            // signals and stay as chosen.
            begun.value = null;
          }}
        />
      ) : (
        <TopOfPaper
          paper={paper}
          top={top}
          assessorLabel="Teacher"
          onStart={start}
          intro={
            <p>
              Copy the top of the big assessment record sheet.{' '}
              <Link
                href={href('/paper', { student: paper.child.student_id, board: boardOfSheet() })}
              >
                Regular record sheet instead
              </Link>
            </p>
          }
        >
          <RadioGroup
            label="Check"
            segments
            {...boxOf(chosenRound)}
            options={WAVES.map(value => ({ value, label: WAVE_NAMES[value] }))}
          />
          <RadioGroup
            label="Form"
            segments
            {...boxOf(chosenForm)}
            options={WAVE_FORMS.map(value => ({ value, label: FORM_LABELS[value] }))}
          />
        </TopOfPaper>
      )}
    </>
  );
}
