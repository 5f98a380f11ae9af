import { countText } from '../../../base/figure-text.ts';
import {
  type BigRoundStatus,
  namesText,
  type RoundSummary,
} from '../../../rules/club/assess-tabs/big-rounds.ts';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import panels from '../tabs/panels.module.css';

export function ThisRound({ status }: { status: BigRoundStatus | null }) {
  return (
    <Card title="This round" class={panels.marked} data-testid="big-assessment-card">
      {status ? <Rounds {...status} /> : <NotPlanned />}
    </Card>
  );
}

function NotPlanned() {
  return (
    <p data-testid="big-off">
      The three big assessments are not planned.
      {session.can('cohort.configure') && (
        <>
          {' '}
          Turn them on in{' '}
          <a href={href('/settings', { section: 'waves' })} data-testid="big-off-link">
            Settings › Club
          </a>
          .
        </>
      )}
    </p>
  );
}

function Rounds({ next, round, last }: BigRoundStatus) {
  return (
    <>
      <div data-testid="big-next">
        <b>{next.open ? `${next.name}: open this week` : `Next: ${next.name}`}</b>{' '}
        {!next.open && <p class="muted">in {countText(next.weeks_away, 'week')}</p>}
      </div>
      {round && <Progress round={round} lead="This round:" rest="Still to do" testid="big-round" />}
      {last && (
        <Progress round={last} lead={`Last: ${last.name} ·`} rest="Not done" testid="big-last" />
      )}
    </>
  );
}

function Progress(props: { round: RoundSummary; lead: string; rest: string; testid: string }) {
  const { done, of, due } = props.round;
  return (
    <div data-testid={props.testid}>
      {props.lead} <b>{done}</b> of {of} done{' '}
      {due.length > 0 && (
        <p class="muted small">
          {props.rest}: {namesText(due)}.
        </p>
      )}
    </div>
  );
}
