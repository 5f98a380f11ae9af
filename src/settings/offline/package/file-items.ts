/*
 * Compares the fonts and recordings that the content needs with the files in the offline manifest.
 * A file counts as stored when its bytes are not null. Without a manifest both rows say that they
 * were not checked, instead of calling everything missing.
 */
import { countText } from '../../../base/figure-text.ts';
import { type CheckItem, okIf, summarised } from './check-item.ts';
import type { ContentFacts } from './content-facts.ts';
import type { OfflineManifest } from './offline-manifest.ts';

/* The items that ask whether files are really on the device. */

export function fontsItem(manifest: OfflineManifest | null, { fonts }: ContentFacts): CheckItem {
  const label = `Fonts · ${fonts.map(font => font.replaceAll('-', ' ')).join(' & ')}`;
  const item = { id: 'FONTS', label, need: fonts.length } as const;
  if (!manifest) {
    const detail = 'No offline package on this device to check.';
    return summarised({ ...item, status: 'UNKNOWN', have: 0, detail });
  }
  // A font comes in several files, and ị ọ ụ ṅ are not in the first: it needs all of them.
  const storedByFont = fonts.map(font =>
    manifest.files.filter(({ url }) => isFileOfFont(url, font)).map(({ bytes }) => bytes !== null),
  );
  // The length test is needed because every is true for an empty list. A font with four listed
  // files of which three are stored doesn't count.
  const have = storedByFont.filter(stored => stored.length > 0 && stored.every(Boolean)).length;
  // Counts the stored files of all fonts, including those of a font that is still incomplete.
  const files = countText(storedByFont.flat().filter(Boolean).length, 'font file');
  const status = okIf(have > 0 && have === item.need);
  return summarised({ ...item, status, have, detail: `${files} stored on this device.` });
}

/**
 * The hyphen after the font's name keeps out longer names: "Andika-Bold-" doesn't match a file
 * that begins with "Andika-BoldItalic-".
 */
function isFileOfFont(url: string, font: string): boolean {
  const name = url.slice(url.lastIndexOf('/') + 1);
  return name.startsWith(`${font}-`) && name.endsWith('.woff2');
}

export function audioItem(manifest: OfflineManifest | null, facts: ContentFacts): CheckItem {
  const { phonemes, phonemeRecordings: sounds, wordRecordings: words } = facts;
  // A sound without a recording is played as a tone and needs no file, so it counts as present.
  // With 40 sounds, 30 of them recorded, 10 are there from the start and 30 files are looked for.
  const tones = phonemes - sounds.length;
  const recorded = `${sounds.length} of ${phonemes} sounds recorded, ${countText(tones, 'placeholder tone')}; ${countText(words.length, 'word')} recorded.`;
  const demo = ' Demo voice (synthetic): replace with the real recordings before class.';
  const item = {
    id: 'AUDIO',
    label: 'ENE sounds & words',
    need: phonemes + words.length,
    detail: facts.demoVoice ? recorded + demo : recorded,
  } as const;
  if (!manifest) return summarised({ ...item, status: 'UNKNOWN', have: 0 });

  // A leading "./" is removed so that the addresses match the "audio/…" paths built below.
  const stored = new Set(
    manifest.files.filter(({ bytes }) => bytes !== null).map(({ url }) => url.replace(/^\.\//, '')),
  );
  // The build lists a file by its name, a link names it percent-encoded.
  const isStored = (folder: string, name: string) =>
    [name, encodeURIComponent(name)].some(form => stored.has(`audio/${folder}/${form}.opus`));
  // Words are looked up in lower case, whatever their spelling in the content.
  const have =
    tones +
    sounds.filter(id => isStored('phonemes', id)).length +
    words.filter(word => isStored('words', word.toLowerCase())).length;
  return summarised({ ...item, status: okIf(phonemes > 0 && have === item.need), have });
}
