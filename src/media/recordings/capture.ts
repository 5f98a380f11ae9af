import { type Take, takeOf } from '../../rules/media/recordings/takes.ts';

export const CAPTURE_LIMIT_MS = 6000;

export interface Capture {
  /** Comes once the capture has stopped, by itself or by `stop`; null when nothing was heard. */
  readonly result: Promise<Take | null>;
  stop(): void;
}

/** The browser's helpers for calls take a held "sss" for noise and fade it out. */
const PLAIN_MICROPHONE: MediaTrackConstraints = {
  channelCount: 1,
  echoCancellation: false,
  noiseSuppression: false,
  autoGainControl: false,
};

/** Opens the microphone and records; the microphone is released however that ends. */
export async function startCapture(): Promise<Capture> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: PLAIN_MICROPHONE });
  const release = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    const recorder = new MediaRecorder(stream);
    const chunks: Blob[] = [];
    recorder.ondataavailable = ({ data }) => {
      if (data.size > 0) chunks.push(data);
    };
    recorder.start();
    let isAskedToStop = false;
    const stop = () => {
      isAskedToStop = true;
      if (recorder.state !== 'inactive') recorder.stop();
    };
    const limit = setTimeout(stop, CAPTURE_LIMIT_MS);
    // Without its permission the browser records on, and only silence.
    for (const track of stream.getTracks()) {
      track.onended = () => {
        if (recorder.state !== 'inactive') recorder.stop();
      };
    }
    const result = new Promise(stopped => {
      recorder.onstop = stopped;
    }).then(async () => {
      clearTimeout(limit);
      // As while the phone rings. Some phones mute for a moment as they begin, which harms no word.
      const isMuted = stream.getTracks().some(track => track.muted);
      release();
      const take = isAskedToStop
        ? await processRecording(new Blob(chunks, { type: chunks[0]?.type }))
        : null;
      // A microphone that is taken away ends the recording in the middle of the word.
      if (!isAskedToStop || (take && isMuted)) throw new Error('The microphone is gone.');
      return take;
    });
    return { result, stop };
  } catch (error) {
    release();
    throw error;
  }
}

async function processRecording(captured: Blob): Promise<Take | null> {
  const context = new AudioContext();
  try {
    const sound = await context.decodeAudioData(await captured.arrayBuffer());
    return takeOf(sound.getChannelData(0), sound.sampleRate);
  } finally {
    context.close();
  }
}
