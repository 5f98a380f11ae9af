/*
 * Shows the teacher's view of a lesson's red alert: the banner as on the big screen with its
 * notes, then labelled lines of what to say and correct. Lines without text are dropped, and a
 * fixed note on scope closes the card.
 */
import { RedAlertBanner } from '../../media/widgets/RedAlertBanner.tsx';
import type { SoundPair } from '../../rules/course/lesson/lesson-script.ts';
import {
  RED_ALERT_COLUMNS,
  RED_ALERT_FOCUS_NAMES,
  type RedAlert,
  redAlertTeacherLines,
} from '../../rules/course/lesson/red-alert-lines.ts';
import { Card } from '../../ui/layout/Card.tsx';

/** The lesson's hard sounds: what to model, what to let go and what to correct. */
export function RedAlertBlock({ alert }: { alert: RedAlert }) {
  // model_pairs may be absent from an alert. The default turns that into an empty list, so its
  // line disappears like that of an empty one.
  const { examples, accent, pairs, model_pairs = [] } = alert;
  // Each entry is a label and its text, in the order shown. An example with say "ship" and not
  // "sip" becomes "ship (not sip)", and several are parted by semicolons. The filter at the end
  // removes entries whose text is empty, so no label stands alone.
  const lines = [
    ['Say', examples.map(({ say, not }) => `${say} (not ${not})`).join('; ')],
    [RED_ALERT_COLUMNS.let_go, accent.let_go],
    [RED_ALERT_COLUMNS.watch, accent.watch],
    ['Sound pairs (P4)', pairsText(pairs)],
    ['Show only, do not correct', pairsText(model_pairs)],
  ].filter(([, text]) => text);
  // The label serves as the key of its line, so two lines must not share one.
  return (
    <Card aria-label="Red alert">
      <RedAlertBanner
        variant="teacher"
        text={alert.screen}
        labels={alert.focus.map(focus => RED_ALERT_FOCUS_NAMES[focus])}
        notes={redAlertTeacherLines(alert)}
      />
      {lines.map(([label, text]) => (
        <p key={label}>
          <b>{label}:</b> {text}
        </p>
      ))}
      <p class="muted small">
        One red alert a lesson shows on top of the big screen while Fundamental 1 and 2 work with A1
        and A2. The alerts cover the last sound of a word, blends, and long and short vowels. Not in
        the red alerts until Ruvena confirms: v (fan, van) and r / l (correct, collect). The
        evidence for these comes from other Igbo areas, not Abia. Draft: still to be checked.
      </p>
    </Card>
  );
}

/**
 * Writes pairs as "fan / pan, cat / cap". An empty list gives an empty text, which the filter
 * above relies on to drop the line.
 */
function pairsText(pairs: readonly SoundPair[]): string {
  return pairs.map(({ left, right }) => `${left} / ${right}`).join(', ');
}
