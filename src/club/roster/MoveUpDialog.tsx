/*
 * Shows, for the child held in the shared OpenRoster, whether a move to a higher class is due and
 * what the adult can do about it. MoveUpDialog gets the child and the evidence from roster
 * signals, lets moveUpCase work out the step, and Body draws one view per step: run the check,
 * hold back, send, or already sent. Nothing is decided or stored in the components themselves. A
 * send goes through roster.sendMoveUp, and the view that follows comes from working out the case
 * again for the changed child.
 */
import { localDate } from '../../base/dates.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { focusSkillLabel } from '../../rules/assessment/skill/next-step-plans.ts';
import { MOVE_UP_PASS_PCT } from '../../rules/assessment/skill/skill-thresholds.ts';
import type { Evidence } from '../../rules/club/children/evidence.ts';
import { type MoveUpCase, moveUpCase, sendMoveUp } from '../../rules/club/move-up/move-up-case.ts';
import { childrenToHearAgain, TO_HEAR_AGAIN_TEXT } from '../../rules/club/move-up/to-hear-again.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import { HOME_PACKS } from '../../rules/course/cards/home-packs.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { useAction } from '../../ui/use-action.ts';
import type { OpenRoster } from './open-roster.ts';

/** Whether a child should move up, from the made-up word check to the lead teacher's list. */
export function MoveUpDialog({ roster }: { roster: OpenRoster }) {
  const child = roster.movingUp.value;
  // No child is chosen for the dialog, which is the usual state of the page.
  if (!child) return null;
  const evidence = roster.evidenceOf.value?.(child.student_id);
  // Without evidence there is no case to judge. If the list is hidden, returning null would leave
  // the page blank below its header, so a loading sign stands in; if the list is showing, the
  // dialog just stays away.
  if (!evidence) return roster.isListHidden.value ? <Loading /> : null;
  // Worked out afresh on each render and not kept, so the dialog follows the child and the
  // evidence as they change.
  const found = moveUpCase(child, evidence);
  return (
    <Dialog
      title={`${roster.nameOf.value(child)}: ${found.card.headline}`}
      onClose={() => roster.closeMoveUp()}
      data-testid="move-up-dialog"
    >
      <p class="muted">For teachers only. The app suggests, you decide.</p>
      <Body child={child} found={found} evidence={evidence} roster={roster} />
    </Dialog>
  );
}

/**
 * Shared by Body and Sending, so that Body can pass on what it got unchanged.
 */
interface BodyProps {
  child: Student;
  found: MoveUpCase;
  evidence: Evidence;
  roster: OpenRoster;
}

/**
 * The switch on found.step also narrows the type: found.check and found.plan are read under ALERT,
 * and needsCloserLook under null.
 */
function Body({ child, found, evidence, roster }: BodyProps) {
  // The purpose marks the result as a move-up check. The plain skill check link under the null
  // step leaves it out, as that one is not about moving up.
  const checkLink = href('/student/assess', { id: child.student_id, purpose: 'MOVE_UP_CHECK' });
  switch (found.step) {
    case 'RUN_CHECK':
      return (
        <>
          <p>{found.card.detail}</p>
          <LinkButton variant="primary" href={checkLink} data-testid="move-up-run">
            Run 30-second made-up word check
          </LinkButton>
        </>
      );
    // The percentage of made-up words was under MOVE_UP_PASS_PCT. The child gets practice first,
    // and the same check link is offered again below it, now as the lesser button.
    case 'ALERT':
      return (
        <>
          <Alert tone="alert" data-testid="move-up-alert">
            Possible memorisation alert: made-up words {found.check.pct}% (under {MOVE_UP_PASS_PCT}
            %). Hold the move-up for now.
          </Alert>
          <GapPack plan={found.plan} />
          <LinkButton href={checkLink} data-testid="move-up-run">
            Run the check again
          </LinkButton>
        </>
      );
    // Both steps go to Sending, which tells them apart itself once the sessions are there.
    case 'SEND':
    case 'SENT':
      return <Sending child={child} found={found} evidence={evidence} roster={roster} />;
    // No move-up step applies. A child placed well below its class lands here with
    // needsCloserLook, and gets a link to an ordinary skill check.
    case null:
      return (
        <>
          <p>{found.card.detail}</p>
          {found.needsCloserLook && (
            <LinkButton variant="primary" href={href('/student/assess', { id: child.student_id })}>
              Skill check
            </LinkButton>
          )}
        </>
      );
  }
}

/** What to practise before the check is tried again. */
function GapPack({ plan }: { plan: NextStepPlan | null }) {
  // The plan may be null even though the check was failed; then fixed blending practice is shown,
  // so that the card is not empty. With a plan, the review link opens the assessment that the plan
  // was made from.
  return (
    <Card tone="sunk" title="Gap-filling pack" data-testid="move-up-pack">
      {plan ? (
        <>
          <p>Focus: {focusSkillLabel(plan.primary_focus_skill)}</p>
          <p>{plan.classroom_next_step}</p>
          <p>
            Home: {HOME_PACKS[plan.home_pack.id].title} · {plan.home_pack.minutes} min
          </p>
          <LinkButton
            size="small"
            href={href('/student/assess', {
              id: plan.student_id,
              diag: plan.source_assessment_id,
            })}
            data-testid="move-up-review"
          >
            Review plan
          </LinkButton>
        </>
      ) : (
        <p>Practise blending: Word chain, Arm tapping and made-up words this week.</p>
      )}
    </Card>
  );
}

/** The way to the lead teacher's list. */
function Sending({ child, found, evidence, roster }: BodyProps) {
  const sessions = roster.sessions.value;
  // Waits for the sessions, since without them a club that has a session would be told to create
  // its first one.
  if (!sessions) return <Loading />;
  // May find none, in which case the sent view offers to create a session where the lead teacher
  // can approve.
  const current = currentSession(sessions, localDate());
  if (found.step === 'SEND') {
    return (
      <>
        <p>{found.card.detail}</p>
        <SendButton child={child} roster={roster} />
      </>
    );
  }
  // This is the imported rule and not roster.sendMoveUp: here it serves to get the wording of the
  // note, and the note is left out when the result is not ok.
  const sent = sendMoveUp(child, evidence);
  // The rule takes a list and gives back a collection, so one child is asked about as a list of
  // one, and a size above 0 means yes.
  const isToHearAgain = childrenToHearAgain([child], sessions).size > 0;
  return (
    <>
      <Alert tone="good" data-testid="move-up-sent">
        Sent. The lead teacher approves it in this week’s session review (Ready to move up).
      </Alert>
      {isToHearAgain && <p>{TO_HEAR_AGAIN_TEXT}: no new result yet.</p>}
      {sent.ok && <p data-testid="move-up-note">Reason to write: {sent.note}</p>}
      {current ? (
        <ReviewLink to={current} mayApprove={session.can('promotion.approve')} />
      ) : (
        <LinkButton href={href('/sessions/new')}>Create the first session for it</LinkButton>
      )}
    </>
  );
}

/**
 * Has no success message of its own. Once the child is saved with its flag, the step becomes SENT
 * and Sending puts the other view in place of this button.
 */
function SendButton({ child, roster }: { child: Student; roster: OpenRoster }) {
  const { run, isBusy, failure } = useAction();
  // Stands after useAction because hooks have to run on every render, whatever the permission.
  if (!session.can('promotion.flag_watch')) {
    return <p>Ask a teacher who can mark move-ups to send this.</p>;
  }
  return (
    <>
      {failure && <Alert tone="alert">{failure}</Alert>}
      <Button
        variant="primary"
        busy={isBusy}
        onClick={() => void run('save', () => roster.sendMoveUp(child))}
        data-testid="move-up-send"
      >
        Send to the lead teacher
      </Button>
    </>
  );
}

/**
 * The permission changes the words alone; both kinds of adult are led to the same session.
 */
function ReviewLink({ to, mayApprove }: { to: ClassSession; mayApprove: boolean }) {
  return (
    <LinkButton
      href={href('/huddle', { session: to.class_session_id })}
      data-testid="move-up-huddle"
    >
      {mayApprove ? 'Approve in session review' : 'Open session review'}
    </LinkButton>
  );
}
