/*
 * Turns the gathered content facts into rows of the package report. Each function picks its
 * counts, derives a status from them and writes the detail text; the usual summary comes from
 * summarised, unless a row needs its own words. Nothing is read or loaded here, so the same facts
 * give the same rows.
 */
import { countText } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { type CheckItem, okIf, summarised } from './check-item.ts';
import type { Checked, ContentFacts, Measure, ThemePackFacts } from './content-facts.ts';

/* The items that ask whether the built-in content is complete. */

const SKILL_CHECK_FORMS = 4;

const THEME_MEASURES = [
  ['pictures', 'Pictures'],
  ['words', 'Pair-battle words recorded'],
  ['colorPictures', 'Colour pictures for the screen'],
] as const;

export function diagnosticItem({ diagnosticForms: forms, rules }: ContentFacts): CheckItem {
  const have = passing(forms);
  const ids = forms.map(form => form.id).join(', ') || 'none';
  // The need is the fixed four, not the number of forms found. With four forms of which one fails
  // its check, the summary is "Missing 3/4".
  return summarised({
    id: 'DIAGNOSTIC',
    label: 'Skill check forms (A–D) & suggestion rules',
    status: okIf(forms.length === SKILL_CHECK_FORMS && have === forms.length && rules.count > 0),
    have,
    need: SKILL_CHECK_FORMS,
    detail: `Forms ${ids}; offline rules ${rules.version} (${countText(rules.count, 'rule')}, ${countText(rules.homePacks, 'home practice idea')}).`,
  });
}

export function homeItem({ home: { pages, loaded } }: ContentFacts): CheckItem {
  const item = { id: 'HOME', label: 'Home practice phone app', have: loaded, need: pages } as const;
  // Has to come first: with no pages, zero loaded would equal zero needed and the row would claim
  // to be ready.
  if (pages === 0) {
    const detail = 'The family phone pages come in a later update.';
    return { ...item, status: 'NOT_BUILT', summary: 'Not in this build yet', detail };
  }
  const detail = `${loaded} of ${countText(pages, 'page')} open without the internet.`;
  // With three of four pages loaded the summary is "Missing 3/4". A full set gets its own words in
  // place of the count.
  if (loaded < pages) return summarised({ ...item, status: 'MISSING', detail });
  return { ...item, status: 'OK', summary: 'OK Ready', detail };
}

export function curriculumItem({ lessons, presets }: ContentFacts): CheckItem {
  const all = [...lessons, ...presets];
  // The test for an empty list matters, because zero passing out of zero would otherwise count as
  // OK.
  return summarised({
    id: 'CURRICULUM',
    label: `Curriculum & presets · ${lessonRanges(lessons) || 'no lessons'}`,
    status: okIf(all.length > 0 && passing(all) === all.length),
    have: passing(all),
    need: all.length,
    detail: `${passing(lessons)} of ${countText(lessons.length, 'lesson')} and ${passing(presets)} of ${countText(presets.length, 'preset')} pass their checks.`,
  });
}

/** "Season A lessons 1–12, Season B lesson 1" from ids such as SA-L01. */
function lessonRanges(lessons: readonly Checked[]): string {
  // Sorted as text, which is also the order of the numbers while they are padded: SA-L02 comes
  // before SA-L10. Only the first and last are shown, so a gap between them stays invisible.
  const ids = [...new Set(lessons.map(lesson => lesson.id))].sort();
  const byPack = groupedBy(ids, id => id.slice(0, id.lastIndexOf('-')));
  const ranges = [...byPack].map(([code, own]) => {
    // From "SA-L01" the part after the last L is "01", which Number turns into 1. The pack code
    // "SA" loses its first letter below and becomes "Season A".
    const numbers = own.map(id => Number(id.slice(id.lastIndexOf('L') + 1)));
    const range =
      own.length === 1 ? `lesson ${numbers[0]}` : `lessons ${numbers[0]}–${numbers.at(-1)}`;
    return `Season ${code.slice(1)} ${range}`;
  });
  return ranges.join(', ');
}

export function themesItem({ themePacks: packs, actionClips }: ContentFacts): CheckItem {
  const have = packs.filter(pack => pack.written).length;
  const need = packs.length;
  // Colour pictures are left out of this test, so a lack of them appears in the detail but doesn't
  // hold back an OK.
  const isComplete = packs.every(
    pack => pack.written && isFull(pack.pictures) && isFull(pack.words),
  );
  // Nothing written is checked first, which also covers an empty list, where every is true. One
  // written pack out of three gives 'NOTE' and "1 of 3 written".
  const status = have === 0 ? 'MISSING' : isComplete ? 'OK' : 'NOTE';
  // An empty array adds nothing to a flatMap: a pack without the measure is skipped, and a title
  // without any counts disappears.
  const measures = THEME_MEASURES.flatMap(([key, title]) => {
    const counts = packs.flatMap(pack =>
      pack[key] ? `${shortName(pack)} ${ofText(pack[key])}` : [],
    );
    return counts.length > 0 ? `${title}: ${counts.join(' · ')}.` : [];
  });
  return {
    id: 'THEMES',
    label: 'Theme packs (Season A, B, C)',
    status,
    have,
    need,
    summary: status === 'OK' ? `OK ${have}/${need}` : `${have} of ${need} written`,
    detail: [writtenText(packs), ...measures, `Action clips: ${ofText(actionClips)} sounds.`].join(
      ' ',
    ),
  };
}

/**
 * Written packs appear with their full name, the others with the short one. When nothing is left
 * to write, the names stand alone.
 */
function writtenText(packs: readonly ThemePackFacts[]): string {
  const written = packs.flatMap(pack => (pack.written ? pack.name : [])).join(', ');
  const toWrite = packs.flatMap(pack => (pack.written ? [] : shortName(pack))).join(', ');
  if (toWrite === '') return `${written}.`;
  return `Written: ${written || 'none'}. Still to write: ${toWrite} (stories and game words).`;
}

function passing(checked: readonly Checked[]): number {
  return checked.filter(({ ok }) => ok).length;
}

/**
 * A missing measure counts as full, so only measures that exist can keep a pack from being
 * complete.
 */
function isFull(measure: Measure | undefined): boolean {
  return !measure || measure.have === measure.need;
}

function ofText({ have, need }: Measure): string {
  return `${have} of ${need}`;
}

/**
 * Splitting always gives at least one part, so a name without the separator is returned whole.
 */
function shortName({ name }: ThemePackFacts): string {
  return name.split(' · ')[0]!;
}
