/*
 * Gives the adult the words to say before the reading starts: greeting and ready check in Igbo and
 * then in English, with the English explanation between them. The panel holds no state and its
 * single button hands control back through `onReady`.
 */
import type { WaveBundle } from '../../../rules/assessment/big/wave-bundle.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { PartBar } from '../parts/PartBar.tsx';
import { DraftMark } from './DraftMark.tsx';
import { SayLine } from './SayLine.tsx';

interface WaveIntroPanelProps {
  script: WaveBundle['intro_script'];
  /**
   * Called when the adult presses the button; no timer leads on by itself, since the adult judges
   * whether the child is ready.
   */
  onReady: () => void;
}

/** What to say before the child reads. */
export function WaveIntroPanel({ script, onReady }: WaveIntroPanelProps) {
  return (
    <>
      <Card
        title="Say this to the child"
        actions={<DraftMark>Words not reviewed yet</DraftMark>}
        data-testid="wave-intro"
      >
        <SayLine igbo>{script.ig_greeting}</SayLine>
        <SayLine>{script.en_greeting}</SayLine>
        <SayLine>{script.en_body}</SayLine>
        <SayLine igbo>{script.ig_ready_check}</SayLine>
        <SayLine>{script.en_ready_check}</SayLine>
        <p class="muted">Smile. This is a game, not an exam. Wait until the child is ready.</p>
      </Card>
      <PartBar
        actions={
          <Button variant="primary" onClick={onReady}>
            The child is ready
          </Button>
        }
      />
    </>
  );
}
