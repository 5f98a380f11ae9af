import { afterEach, beforeEach, vi } from 'vitest';

/* Importing this gives each test of the file a camera that sees only what `show` holds into it. */

const canvas = document.createElement('canvas');
Object.assign(canvas, { width: 640, height: 480 });
const openStreams: MediaStream[] = [];
let repaint = 0;

/** Holds a QR code into the camera, a little turned, as a hand would. */
export async function show(pictureUrl: string): Promise<void> {
  const picture = new Image();
  picture.src = pictureUrl;
  await picture.decode();
  const surface = canvas.getContext('2d') as CanvasRenderingContext2D;
  const paint = () => {
    surface.resetTransform();
    surface.fillStyle = '#b9b2a4';
    surface.fillRect(0, 0, 640, 480);
    surface.translate(330, 235);
    surface.rotate(0.1);
    surface.drawImage(picture, -180, -180, 360, 360);
  };
  paint();
  clearInterval(repaint);
  // A still canvas sends no pictures, so it is painted anew all the time.
  repaint = window.setInterval(paint, 40);
}

export const isCameraOff = () =>
  openStreams.every(stream => stream.getTracks().every(track => track.readyState === 'ended'));

beforeEach(() => {
  const camera = vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => {
    const stream = canvas.captureStream(25);
    openStreams.push(stream);
    return stream;
  });
  return () => camera.mockRestore();
});

afterEach(() => clearInterval(repaint));
