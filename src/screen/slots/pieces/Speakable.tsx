import { signal } from '@preact/signals';
import type { HTMLAttributes } from 'preact';
import { useEffect, useMemo } from 'preact/hooks';
import { clipPathForText } from '../../../data/media/clip-lookup.ts';
import { speakText } from '../../../media/audio/playback.ts';

interface SpeakableProps extends Omit<HTMLAttributes<HTMLDivElement>, 'onClick' | 'ref'> {
  text: string;
  /** Told of every click, whether or not there is a clip. */
  onpress?: () => void;
}

/** Says its text when clicked, if there is a clip of it. */
export function Speakable({ text, onpress, ...attributes }: SpeakableProps) {
  const hasClip = useMemo(() => signal(false), [text]);
  useEffect(() => {
    void clipPathForText(text).then(path => {
      hasClip.value = path !== null;
    });
  }, [hasClip]);

  return (
    // biome-ignore lint/a11y: a short cut for the pointer; the adult says these words in any case.
    <div
      {...attributes}
      style={{ cursor: hasClip.value ? 'pointer' : undefined }}
      data-speakable={hasClip.value ? '' : undefined}
      onClick={() => {
        if (hasClip.value) void speakText(text);
        onpress?.();
      }}
    />
  );
}
