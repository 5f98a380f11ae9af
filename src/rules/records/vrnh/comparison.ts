import { VRNH_FORM_TYPES } from '../../model/vrnh-form-record.ts';
import { VRNH_SECTIONS, type VrnhItem, type VrnhSection } from './form-layout.ts';
import type { FormsByTimePoint } from './time-points.ts';

/** Name, date, assessor and type stand in the title and in the heads of the columns. */
const NOT_COMPARED = new Set([1, 3, 4, 5]);

/** Each list of texts has one for every time point, empty where nothing is written. */
export interface ComparedSection {
  section: VrnhSection;
  rows: { item: VrnhItem; answers: string[]; changed: boolean }[];
  /** Null when no form has one. */
  observations: string[] | null;
}

export function compareVrnhForms(forms: FormsByTimePoint): ComparedSection[] {
  const textsOf = (kind: 'answers' | 'observations', no: number) =>
    VRNH_FORM_TYPES.map(type => forms[type]?.[kind][no] ?? '');
  return VRNH_SECTIONS.map(section => {
    const rows = section.items
      .filter(item => !NOT_COMPARED.has(item.no))
      .map(item => {
        const answers = textsOf('answers', item.no);
        return { item, answers, changed: new Set(answers.filter(Boolean)).size > 1 };
      });
    const observations = textsOf('observations', section.no);
    const isObserved = section.observationPrompt && observations.some(Boolean);
    return { section, rows, observations: isObserved ? observations : null };
  });
}
