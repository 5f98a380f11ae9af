/*
 * Builds the texts of a family card from a child's name, class and chosen sentence. The name is
 * cut to the first name before it enters either sentence, and a class name that tells a level is
 * dropped. `cardTextLines` then lists the finished texts from top to bottom.
 */
import { formatDate } from '../../../base/dates.ts';
import { firstNameOf } from '../../model/first-name.ts';
import { tellsLevelOrScore } from '../../model/projector-words.ts';
import { CARD_CHEER, type CardSentence } from './card-sentences.ts';

/** All that stands on a card: no level, no score, no other child. */
export interface FamilyCardText {
  clubName: string;
  /** Null also for a class that is called after its level. */
  className: string | null;
  firstName: string;
  en: string;
  ig: string;
  cheer: string;
  date: string;
}

export function withName(sentence: string, name: string): string {
  // The name comes from a function because `replaceAll` would read signs such as `$&` in a plain
  // string as a pattern.
  return sentence.replaceAll('{name}', () => name).normalize('NFC');
}

export function familyCardText(
  displayName: string,
  className: string | null,
  sentence: CardSentence,
  today: string,
): FamilyCardText {
  const name = firstNameOf({ display_name: displayName.normalize('NFC') });
  const firstName = name || 'Your child';
  // A class name of nothing but spaces becomes empty here and ends as null.
  const ofClass = className?.normalize('NFC').trim();
  return {
    clubName: 'Zembri Lumbrel',
    className: ofClass && !tellsLevelOrScore(ofClass) ? ofClass : null,
    firstName,
    en: withName(sentence.en, firstName),
    ig: withName(sentence.ig, name || 'Nwa gị'),
    cheer: `${CARD_CHEER.en} · ${CARD_CHEER.ig}`,
    date: formatDate(today),
  };
}

export function cardTextLines(text: FamilyCardText): string[] {
  const { clubName, className, firstName, en, ig, cheer, date } = text;
  return [clubName, ...(className ? [className] : []), firstName, en, ig, cheer, date];
}
