/*
 * Has a mascot speak a mouth cue, with `say` as the heading and `tip` in muted text below; each
 * gets its `dotsClass` from its own words, so the two may differ.
 */
import type { MouthCue } from '../../../rules/lessons/records/lesson-record.ts';
import { classNames } from '../../../ui/class-names.ts';
import { dotsClass } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import { Speech } from '../../frame/Speech.tsx';

export function MouthTheatre({ say, tip }: MouthCue) {
  return (
    <div class={look.page} data-testid="lesson-mouth">
      <Speech mascot={{ id: 'MASCOT_DEZ', state: 'SPEAK', size: '30vh' }}>
        <p class={look.kicker}>Dez's mouth theatre</p>
        <h1 class={dotsClass(say)}>{say}</h1>
        <p class={classNames(look.muted, dotsClass(tip))}>{tip}</p>
      </Speech>
    </div>
  );
}
