import { INSTRUMENTS, type Instrument, type Note } from './score.ts';

const TICKS_A_BEAT = 480;
const DRUM_CHANNEL = 9;
const NAMES = Object.keys(INSTRUMENTS) as Instrument[];

type MidiEvent = readonly [beat: number, bytes: readonly number[]];

/** A standard MIDI file of one track that lasts until the beat `end`. */
export function midiFile(notes: readonly Note[], secondsABeat: number, end: number): Uint8Array {
  const events: MidiEvent[] = [
    [0, [0xff, 0x51, 3, ...bigEndian(Math.round(secondsABeat * 1e6), 3)]],
    ...NAMES.map((name): MidiEvent => [0, [0xc0 | channelOf(name), INSTRUMENTS[name]]]),
    // The ends come first, or a repeated note would be ended by the one before it.
    ...notes.map((n): MidiEvent => [n.at + n.beats, [0x80 | channelOf(n.instrument), n.pitch, 0]]),
    ...notes.map((n): MidiEvent => [n.at, [0x90 | channelOf(n.instrument), n.pitch, n.force]]),
    [end, [0xff, 0x2f, 0]],
  ];
  events.sort((a, b) => a[0] - b[0]);
  const tickOf = (i: number) => Math.round((events[i]?.[0] ?? 0) * TICKS_A_BEAT);
  const track = events.flatMap(([, bytes], i) => [...varying(tickOf(i) - tickOf(i - 1)), ...bytes]);
  return Uint8Array.from([
    ...chunk('MThd', [0, 0, 0, 1, ...bigEndian(TICKS_A_BEAT, 2)]),
    ...chunk('MTrk', track),
  ]);
}

function channelOf(instrument: Instrument): number {
  return instrument === 'drums' ? DRUM_CHANNEL : NAMES.indexOf(instrument);
}

function chunk(name: string, body: readonly number[]): number[] {
  return [...Buffer.from(name), ...bigEndian(body.length, 4), ...body];
}

function bigEndian(value: number, length: number): number[] {
  return Array.from({ length }, (_, i) => (value >>> (8 * (length - 1 - i))) & 0xff);
}

/** Seven bits a byte; the top bit says that another follows. */
function varying(value: number): number[] {
  const bytes = [value & 0x7f];
  for (let rest = value >> 7; rest > 0; rest >>= 7) bytes.unshift(0x80 | (rest & 0x7f));
  return bytes;
}
