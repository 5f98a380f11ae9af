/*
 * Gives the twelve lessons from L01 to L12 their titles in English and Igbo, as a constant list in
 * lesson order. There is no lookup here, so code that wants one theme matches it on the lesson id.
 */
import type { LessonId } from '../../model/lesson-ids.ts';

/**
 * The list type does not force one entry for each lesson: a missing or doubled id would still
 * compile.
 */
export interface LessonTheme {
  readonly lesson: LessonId;
  /**
   * Both languages are required.
   */
  readonly theme: { readonly en: string; readonly ig: string };
}

/** Themes of the first pack's lessons; the other packs carry their own. */
export const LESSON_THEMES: readonly LessonTheme[] = [
  { lesson: 'L01', theme: { en: 'Hello, Lumbrel!', ig: 'Nnọọ!' } },
  { lesson: 'L02', theme: { en: 'Morning at Home', ig: 'Ụtụtụ n’ụlọ' } },
  { lesson: 'L03', theme: { en: 'Ada’s Red Mat', ig: 'Ute Uhie nke Ada' } },
  { lesson: 'L04', theme: { en: 'The Hen and the Ram', ig: 'Ọkụkọ na Ebule' } },
  { lesson: 'L05', theme: { en: 'A Hot Bus to Aba', ig: 'Ụgbọala Na-aga Aba' } },
  { lesson: 'L06', theme: { en: 'At the Market', ig: 'N’ahịa' } },
  { lesson: 'L07', theme: { en: 'Rain on the Farm', ig: 'Mmiri Ozuzo n’ugbo' } },
  { lesson: 'L08', theme: { en: 'By the Niger River', ig: 'N’akụkụ Osimiri Niger' } },
  { lesson: 'L09', theme: { en: 'Pepper Soup Day', ig: 'Ofe Nsala' } },
  { lesson: 'L10', theme: { en: 'The Igwe’s Festival', ig: 'Emume Igwe' } },
  { lesson: 'L11', theme: { en: 'Storytellers’ Week', ig: 'Ndị Na-akọ Akụkọ' } },
  { lesson: 'L12', theme: { en: 'Show and Share Day', ig: 'Ụbọchị Mmechi' } },
];
