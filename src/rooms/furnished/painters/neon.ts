import { radialFade } from '@/core/three/paint';
/** Bent glass tubes that spell the words, on a 256 x 116 field. The middle of a lit tube is nearly white. */
export function paintNeon(context: CanvasRenderingContext2D, colour: string, words = 'GAME ON') {
  context.fillStyle = '#0d0e12';
  context.fillRect(0, 0, 256, 116);
  context.fillStyle = radialFade(
    context,
    [128, 58],
    [10, 130],
    [
      [0, `${colour}40`],
      [1, `${colour}00`],
    ],
  );
  context.fillRect(0, 0, 256, 116);
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.lineCap = context.lineJoin = 'round';
  context.font = 'bold 50px "Arial Rounded MT Bold", system-ui, sans-serif';
  const lines: [width: number, stroke: string, blur: number][] = [
    [7, `${colour}55`, 22],
    [5, colour, 12],
    [3.4, colour, 4],
    [1.5, 'rgba(255,255,255,.82)', 0],
  ];
  for (const [width, stroke, blur] of lines) {
    context.lineWidth = width;
    context.strokeStyle = stroke;
    context.shadowColor = colour;
    // Blur does not follow the scale of the canvas.
    context.shadowBlur = blur * context.getTransform().a;
    context.strokeText(words, 128, 51, 226);
    context.beginPath();
    context.moveTo(30, 92);
    context.bezierCurveTo(80, 84, 150, 100, 226, 88);
    context.stroke();
  }
  context.shadowBlur = 0;
}
