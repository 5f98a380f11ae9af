import { formatDate } from '../../../base/dates.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import type { PlacementFormId, WaveFormId } from '../../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import type { PaperChild } from './open-paper.ts';

interface PaperHeaderProps {
  title: string;
  paper: PaperChild;
  /** What the top of the sheet says, once typing has begun. */
  sheet: { round?: string; form: PlacementFormId | WaveFormId; date: string } | null;
  'data-testid': string;
}

/** Whose sheet it is and which one: a glance tells that the right paper is in hand. */
export function PaperHeader({ title, paper, sheet, ...rest }: PaperHeaderProps) {
  const { child, cohort } = paper;
  const words = sheet && [
    ...(sheet.round ? [sheet.round] : []),
    FORM_LABELS[sheet.form],
    formatDate(sheet.date),
    `week ${weekNumberOf(sheet.date, cohort.start_date)}`,
  ];
  return (
    <PageHeader
      title={title}
      lede={
        <span {...rest}>
          <b>
            <ChildName child={child} />
          </b>
          {words?.map(word => ` · ${word}`)}
        </span>
      }
    />
  );
}
