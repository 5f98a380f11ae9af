/** Reads the QR codes in a video's present picture. */
export interface QrReader {
  kind: 'native' | 'qr';
  /** How long to rest between two pictures. */
  pauseMs: number;
  decode(video: HTMLVideoElement): Promise<string[]>;
}

interface PlatformDetector {
  detect(source: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}

interface PlatformDetectorClass {
  new (options: { formats: string[] }): PlatformDetector;
  getSupportedFormats(): Promise<string[]>;
}

/**
 * The platform's detector where it has one, otherwise our own decoder, loaded only then.
 * Some browsers announce a detector that fails on the first picture: the decoder then takes over.
 */
export async function chooseQrReader(prefer?: string): Promise<QrReader> {
  const native = prefer === 'qr' ? null : await platformReader().catch(() => null);
  return native ?? ownReader();
}

async function platformReader(): Promise<QrReader | null> {
  const Detector = (globalThis as { BarcodeDetector?: PlatformDetectorClass }).BarcodeDetector;
  if (!Detector || !(await Detector.getSupportedFormats()).includes('qr_code')) return null;
  const detector = new Detector({ formats: ['qr_code'] });
  return {
    kind: 'native',
    pauseMs: 100,
    decode: async video => (await detector.detect(video)).map(code => code.rawValue),
  };
}

async function ownReader(): Promise<QrReader> {
  const { decodeQRBatch } = await import('qr/decode.js');
  const canvas = document.createElement('canvas');
  const surface = canvas.getContext('2d', { willReadFrequently: true });
  if (!surface) throw new Error('This browser cannot read camera frames.');
  return {
    kind: 'qr',
    pauseMs: 180,
    async decode(video) {
      const { videoWidth: width, videoHeight: height } = video;
      if (width === 0 || height === 0) return [];
      if (canvas.width !== width || canvas.height !== height)
        Object.assign(canvas, { width, height });
      surface.drawImage(video, 0, 0, width, height);
      const [codes] = await decodeQRBatch([surface.getImageData(0, 0, width, height)]);
      return (codes ?? []).filter(code => typeof code === 'string');
    },
  };
}
