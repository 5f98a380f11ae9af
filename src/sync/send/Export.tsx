/*
 * Runs the page that sends club data to another device and picks what is on screen for each step
 * of the send. The draft, a kind and a week, lives in a signal here and goes down to the card that
 * edits it, while useSending holds the step: choose, qr or done. Edits come back through choose,
 * which also restarts the sending. When the session has no cohort, the page shows the import
 * prompt instead and none of this state exists.
 */
import { useSignal } from '@preact/signals';
import { loadUnexportedCount } from '../../data/club/club-records.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { BUNDLE_KIND_LABELS, type BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { PageStep } from '../PageStep.tsx';
import pages from '../sync-pages.module.css';
import { CodesStep } from './CodesStep.tsx';
import { OtherWaysOut } from './OtherWaysOut.tsx';
import { currentWeekOf, type PackDraft } from './PackFields.tsx';
import { SendCard } from './SendCard.tsx';
import { SentCard } from './SentCard.tsx';
import { UnexportedLine } from './UnexportedLine.tsx';
import { useSending } from './use-sending.ts';

const CODES_TEXT = 'Done. The other device shows what it received before it merges.';

/**
 * The order of the checks matters: a FULL file made on a touch device falls through to the general
 * text, which does not name the code.
 */
function fileText({ transfer_secret }: Cohort, kind: BundleKind): string {
  // Whoever loses this laptop needs the code, and reads it here last.
  if (kind === 'FULL' && !isTouchDevice())
    return `Copy the file to a USB stick. A new device asks for the code ${transfer_secret}.`;
  // Whoever wanted a backup must notice.
  const lack = kind === 'ROSTER' ? ' It has no results.' : '';
  return `The file is ready.${lack} On the other device, open Import and pick the file.`;
}

export function Export() {
  const club = session.cohort;
  // The key remounts the steps when the session turns to another club, so the draft and the
  // sending state of one club do not carry over to the next.
  return (
    <div class="page page-cards">
      <PageHeader title="Send to another device" />
      {club ? <SendSteps key={club.cohort_id} club={club} /> : <ImportClubFirst />}
    </div>
  );
}

/** A phone beside the laptop has results to send; its children are the laptop's. */
function askedKind(): BundleKind {
  // kind=full wins in any session. A session that follows the laptop otherwise starts on results
  // unless the address says kind=list, and the rest start on ROSTER.
  const kind = router.query.get('kind');
  if (kind === 'full') return 'FULL';
  return session.followsLaptop && kind !== 'list' ? 'RESULTS_SUMMARY' : 'ROSTER';
}

function SendSteps({ club }: { club: Cohort }) {
  // The address is read for the first render. After that the draft belongs to the user, and a new
  // query leaves it alone.
  const draft = useSignal<PackDraft>({
    kind: askedKind(),
    week: currentWeekOf(club),
  });
  const sending = useSending(club, 'export');
  const { step } = sending;
  // The step name is the dependency, so the count is taken again when the step changes, for
  // example on reaching done.
  const unexported = useRecords(loadUnexportedCount, [step.name]);

  function choose(next: PackDraft): void {
    draft.value = next;
    // A file that waits for its tap holds what was chosen before.
    sending.startOver();
  }

  // The done text takes its kind from the draft. That still matches what was sent, because the
  // fields that change the draft are on screen only in the choose step.
  return (
    <>
      <UnexportedLine count={unexported.value} />
      {step.name === 'choose' && (
        <div class={pages.columns}>
          <PageStep>
            <SendCard club={club} draft={draft.value} onDraft={choose} sending={sending} />
          </PageStep>
          <OtherWaysOut club={club} />
        </div>
      )}
      {step.name === 'qr' && (
        <CodesStep
          step={step}
          sending={sending}
          label={BUNDLE_KIND_LABELS[step.pack.kind]}
          hint="Hold this screen up to the other device's camera. It can scan the codes in any order."
          confirm="The other device has them all"
        />
      )}
      {step.name === 'done' && (
        <SentCard
          text={step.how === 'file' ? fileText(club, draft.value.kind) : CODES_TEXT}
          data-testid="export-done"
        >
          <LinkButton href={href('/')} variant="primary">
            Go to Dashboard
          </LinkButton>
          <Button onClick={sending.startOver}>Send something else</Button>
        </SentCard>
      )}
    </>
  );
}
