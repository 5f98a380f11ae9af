import type { HomeGate } from '../home-session.ts';
import type { HomeStep } from '../home-step.ts';

const NEXT_LABELS: Partial<Record<HomeStep['kind'], string>> = {
  SOUND: 'Next sound →',
  WORD: 'Next word →',
  PAGE: 'Next page →',
};

/** `finishLabel` is given for the last gate only. */
export function nextLabel(gate: HomeGate, stepIndex: number, finishLabel: string | null): string {
  const next = gate.steps[stepIndex + 1];
  if (next) return NEXT_LABELS[next.kind] ?? 'Next →';
  return finishLabel ?? `Done: ${gate.label.replace(/^\d+\.\s*/, '')} ✓`;
}

export function previewText(next: HomeStep | undefined): string | null {
  if (next?.kind !== 'WORD') return null;
  return `Next: ${next.alien ? 'Alien word ' : ''}“${next.word.word}”`;
}

/** What a voice says for a step. A sound has its own clip, and a made-up word is for blending. */
export function spokenText(step: HomeStep): string | null {
  switch (step.kind) {
    case 'SOUND':
      return null;
    case 'WORD':
      return step.alien ? null : step.word.word;
    case 'PAGE':
      return step.tokens.map(({ before, text, after }) => before + text + after).join(' ');
    case 'TEXT':
      return step.text;
    case 'QUESTION':
      return step.question;
  }
}
