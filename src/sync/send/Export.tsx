import { type Signal, useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { countText } from '../../base/figure-text.ts';
import { BACKUP_EVENT } from '../../data/sync/backup-events.ts';
import { loadUnsent, type Unsent, weeksOnlyHere } from '../../data/sync/phones/unsent-results.ts';
import { wayToRun } from '../../rules/club/sessions/session-days.ts';
import { listToSendText } from '../../rules/devices/packs/auto-merge.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { BUNDLE_KIND_LABELS } from '../../rules/sync/bundle/sync-bundle.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { loadHasAllRecords } from '../../shell/phones/is-following.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { useRecords } from '../../shell/use-records.ts';
import { useWindowEvent } from '../../shell/windows/use-window-event.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { PageStep } from '../PageStep.tsx';
import pages from '../sync-pages.module.css';
import { CodesStep } from './CodesStep.tsx';
import styles from './Export.module.css';
import { exportedText } from './exported-text.ts';
import { OtherWaysOut } from './OtherWaysOut.tsx';
import { currentWeekOf, type PackDraft } from './PackFields.tsx';
import { SendCard } from './SendCard.tsx';
import { SentCard } from './SentCard.tsx';
import { canShareBundles } from './share-bundle-file.ts';
import { useSending } from './use-sending.ts';

const SENT_TEXTS = {
  file: 'The file is ready. On the other device, open Import and pick the file. A device that doesn’t have the club yet will ask for the transfer code.',
  qr: 'Done. The other device shows what it received before it merges.',
};

/** Many clubs have one device, and read here what the file is good for. */
const backupTexts = ({ transfer_secret }: Cohort) => ({
  ...SENT_TEXTS,
  saved: 'Backup saved, but only here',
  file: `The file is ready. On another device, also a new one if this is lost, open Data › Import and pick the file. A new one will ask for the transfer code, ${transfer_secret}: write it down.`,
});

export function Export() {
  const club = session.cohort;
  return (
    <div class="page page-cards">
      <PageHeader title="Send to another device" />
      {club ? <SendSteps key={club.cohort_id} club={club} /> : <ImportClubFirst />}
    </div>
  );
}

function SendSteps({ club }: { club: Cohort }) {
  const draft = useFirstDraft(club);
  const sending = useSending(club, 'export');
  const { step } = sending;
  const unsent = useRecords(loadUnsent, [step.name]);
  useWindowEvent(BACKUP_EVENT, unsent.read);

  function choose(next: PackDraft): void {
    draft.value = next;
    // A file that waits for its tap holds what was chosen before.
    sending.startOver();
  }

  function saveAll(): void {
    const all: PackDraft = { week: currentWeekOf(club), kind: 'FULL' };
    choose(all);
    // A phone can share the file instead.
    if (!canShareBundles()) void sending.saveFile({ ...all, week: null });
  }

  // Whoever sent the children's list may believe that the results went with it.
  const left = step.name === 'done' && step.kind !== 'FULL' ? (unsent.value?.atRisk ?? 0) : 0;
  const sentResults = step.name === 'done' && step.kind === 'RESULTS_SUMMARY';
  // Results take no children along: the other device lacks what was changed about them here.
  const changes = sentResults ? unsent.value?.listChanges : undefined;
  const listLeft = changes && listToSendText(changes);
  const others = changes
    ? left - changes.children - changes.classes - Number(changes.hasSettings)
    : left;
  const isListFile = step.name === 'done' && step.kind === 'ROSTER' && step.how !== 'qr';
  const isScoresOnly = sentResults && unsent.value?.hasSentScores;
  // After check-in the phones get the list, and the children wait.
  const today = step.name === 'done' && step.kind === 'ROSTER' ? sessionAnchors.current : null;
  const toRun = today && wayToRun(today, new Date(), !isTouchDevice());
  const isUrged = !toRun && (left > 0 || Boolean(listLeft));
  const lacksSomething = isListFile || left > 0 || isScoresOnly || listLeft;

  return (
    <>
      <UnexportedLine unsent={unsent.value} />
      {step.name === 'choose' && draft.value && (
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
      {/* Coming later, the warning would move the buttons under a finger. */}
      {step.name === 'done' && (unsent.value || unsent.failure) && (
        <SentCard
          how={step.how}
          texts={step.kind === 'FULL' ? backupTexts(club) : SENT_TEXTS}
          onCopied={() => sending.fileIsCopied(step).then(unsent.read)}
          onMissing={() => sending.fileIsMissing(step)}
          note={
            lacksSomething && (
              <Alert tone={left > 0 || listLeft ? 'careful' : 'info'} data-testid="export-left">
                {isListFile
                  ? 'This file is no backup: it has the children’s list, but no results. '
                  : step.kind === 'ROSTER' && 'A children’s list is no backup. '}
                {listLeft && `${listLeft} `}
                {others > 0 &&
                  `${countText(others, 'record is', 'records are')} still only on this device. `}
                {isScoresOnly &&
                  'Assessments go as scores. To show on the other device which letters and words a child missed, also send it “Everything (backup file)”.'}
              </Alert>
            )
          }
          data-testid="export-done"
        >
          {today && toRun && (
            <LinkButton
              variant="primary"
              href={href('/class', { session: today.class_session_id })}
              data-testid="export-to-session"
            >
              {toRun}
            </LinkButton>
          )}
          {listLeft && (
            <Button
              variant="primary"
              onClick={() => choose({ kind: 'ROSTER', week: currentWeekOf(club) })}
            >
              Children’s list
            </Button>
          )}
          {lacksSomething && (
            <Button
              variant={isUrged && !listLeft ? 'primary' : 'plain'}
              icon="save"
              onClick={saveAll}
            >
              Save everything
            </Button>
          )}
          <LinkButton href={href('/')} variant={toRun || isUrged ? 'plain' : 'primary'}>
            Go to Dashboard
          </LinkButton>
          <Button data-testid="export-more" onClick={sending.startOver}>
            Send something else
          </Button>
        </SentCard>
      )}
    </>
  );
}

/**
 * A phone's results go to the laptop, so while it has some of its own they come first, as on a second laptop whose
 * to-do asks for them. The club's laptop, or the phone in its place, mostly sends the children's list, and its backups
 * have a page of their own. Null until it is known.
 */
function useFirstDraft(club: Cohort): Signal<PackDraft | null> {
  const week = currentWeekOf(club);
  const asked = router.query.get('kind');
  const isFull = asked === 'full';
  const isAskedResults = asked === 'results';
  const usual: PackDraft = { kind: isFull ? 'FULL' : 'ROSTER', week };
  const draft = useSignal(isFull || !(isAskedResults || isTouchDevice()) ? usual : null);
  useEffect(() => {
    if (draft.value) return;
    async function firstOfPhone(): Promise<PackDraft> {
      if (!isAskedResults && (await loadHasAllRecords())) return usual;
      // A file from an earlier day may never have reached the laptop.
      const [first = null, ...others] = await weeksOnlyHere(true);
      if (first === null) return usual;
      const isOneWeek = others.length === 0 && first >= 1 && first <= week;
      return { kind: 'RESULTS_SUMMARY', week: isOneWeek ? first : 0 };
    }
    // Whoever can't have them counted can still choose.
    void firstOfPhone()
      .catch(() => usual)
      .then(first => (draft.value = first));
  }, []);
  return draft;
}

function UnexportedLine({ unsent }: { unsent: Unsent | undefined }) {
  return (
    <p class={styles.unexported}>
      {unsent && (
        <StatusPill
          tone={toneOf(unsent)}
          data-testid="unexported-count"
          data-done={unsent.onlyHere === 0}
        >
          {unsentText(unsent)}
        </StatusPill>
      )}
    </p>
  );
}

function toneOf({ onlyHere, notInFolder, inUncopiedFile }: Unsent) {
  if (onlyHere === 0) return inUncopiedFile > 0 ? 'careful' : 'good';
  return notInFolder === 0 ? 'info' : 'careful';
}

function unsentText(unsent: Unsent): string {
  const { onlyHere, inUncopiedFile } = unsent;
  if (onlyHere === 0) return exportedText(unsent);
  const texts = [`${countText(onlyHere, 'record')} not exported yet.`, backupText(unsent)];
  if (inUncopiedFile > 0) {
    texts.push(`${countText(inUncopiedFile, 'more is', 'more are')} only in a file saved here.`);
  }
  return texts.filter(Boolean).join(' ');
}

/** What the last backup has of the records that are only here. */
function backupText({ onlyHere, notInFolder, atRisk }: Unsent): string {
  if (atRisk > 0 && atRisk < onlyHere) return `The last backup lacks ${atRisk} of them.`;
  if (notInFolder === null) return '';
  return notInFolder === 0
    ? 'The backup folder has everything.'
    : 'The last backup lacks the latest changes.';
}
