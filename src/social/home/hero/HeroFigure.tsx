import { Listener } from '@/core/ui/drawnPeople';

/** Somebody at ease, with music, in a top of the person's own colour. */
export function HeroFigure({ color, className }: { color: string; className?: string }) {
  return (
    <svg className={className} viewBox="0 34 240 264" aria-hidden>
      <path d="M14 272q106 52 212 0l-30 18q-76 22-152 0z" fill="#33224c" />
      <ellipse cx="120" cy="270" rx="108" ry="17" fill="#8fae6c" />
      <ellipse cx="120" cy="268" rx="82" ry="10" fill="#5f7d4f" />
      <Listener
        id="hero"
        top={[`color-mix(in oklab, ${color} 70%, #fff)`, `color-mix(in oklab, ${color} 88%, #1d0f2e)`]}
      />
    </svg>
  );
}
