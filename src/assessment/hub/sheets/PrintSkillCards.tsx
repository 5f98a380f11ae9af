/*
 * Shows the Skill check cards of the ticked forms, ready to print. The form ids live in one signal
 * that the toolbar writes and the page reads. The forms left after filtering are turned into cards
 * by skillCards, and each card's part looks up its type and the kind of content it holds. Forms
 * come out in the order of the bank, whatever order the boxes were ticked in.
 */
import { useSignal } from '@preact/signals';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import {
  type PrintedPart,
  skillCards,
  skillCardTitle,
} from '../../../rules/assessment/skill/skill-cards.ts';
import {
  SKILL_CHECK_FORMS,
  type SkillCheckFormId,
} from '../../../rules/assessment/skill/skill-enums.ts';
import { skillCheckFormLabel } from '../../../rules/assessment/skill/skill-views.ts';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { PrintToolbar } from './PrintToolbar.tsx';
import { type CardType, StimulusCard } from './StimulusCard.tsx';

/**
 * Each entry is spread into StimulusCard, so its keys have to be that component's prop names.
 * `holds` also ends up as a CSS class on the card body. Parts with no `columns` are set as running
 * text, and `subtest6_grammar` names no word gap either, so its gap is 0em.
 */
const LOOKS: Record<PrintedPart, { holds: string; type: CardType }> = {
  subtest1_letters: { holds: 'letters', type: { points: 44, lineHeight: 1.5, columns: 5 } },
  subtest2_sounds: { holds: 'sounds', type: { points: 44, lineHeight: 1.5, columns: 5 } },
  subtest3_blend: { holds: 'blend', type: { points: 44, lineHeight: 1.9, columns: 5 } },
  '4A': { holds: 'words', type: { points: 44, lineHeight: 1.9, columns: 4 } },
  '4B': { holds: 'passage', type: { points: 26, lineHeight: 2.1, wordGapEm: 0.32 } },
  subtest6_grammar: { holds: 'grammar', type: { points: 30, lineHeight: 2 } },
};

export function PrintSkillCards() {
  const chosen = useSignal<readonly SkillCheckFormId[]>(SKILL_CHECK_FORMS);
  const forms = skillCheckBank.forms.filter(form => chosen.value.includes(form.form_id));
  return (
    <div>
      <PrintToolbar
        title="Skill check cards"
        note="The child reads from these in a Skill check while you mark on the phone. Print one set of each form on A4 (landscape), laminate, and reuse. One card per page. Understand has no card: you ask the questions aloud. The Skill check questions are not reviewed yet, so print a trial set first."
        ids={SKILL_CHECK_FORMS}
        forms={chosen}
        labelOf={skillCheckFormLabel}
      />
      <PrintPreview>
        {forms.flatMap(skillCards).map(card => (
          <StimulusCard
            key={skillCardTitle(card)}
            tag={skillCardTitle(card)}
            {...LOOKS[card.part]}
            lines={card.lines}
            numbers={card.numbers}
            gapBefore={card.nonwords_from}
            data-form={card.form_id}
            data-part={card.part}
            data-piece={card.piece}
          />
        ))}
      </PrintPreview>
    </div>
  );
}
