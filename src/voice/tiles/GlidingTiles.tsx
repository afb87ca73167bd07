import { Component, type ReactNode, type RefObject } from 'react';
import { isReducedMotion } from '@/core/presence/quietMotion';

const GLIDE_MS = 220;

interface GlidingTilesProps {
  /** Where the tiles are; each is known by its `data-tile`. */
  stage: RefObject<HTMLElement | null>;
  /** Names the arrangement. When it changes, tiles glide to their new places. */
  arrangement: string;
  children: ReactNode;
}

/** A class, because only classes are asked how things stand just before the page changes. */
export class GlidingTiles extends Component<GlidingTilesProps> {
  override getSnapshotBeforeUpdate({ arrangement }: GlidingTilesProps) {
    return arrangement === this.props.arrangement ? null : this.places();
  }

  override componentDidUpdate(
    _props: unknown,
    _state: unknown,
    former: ReturnType<GlidingTiles['places']> | null,
  ) {
    if (!former || isReducedMotion()) return;
    for (const [id, { tile, box }] of this.places()) {
      const from = former.get(id)?.box;
      if (!from?.width || !box.width) continue;
      tile.animate?.(
        {
          transformOrigin: ['0 0', '0 0'],
          transform: [
            `translate(${from.x - box.x}px, ${from.y - box.y}px) scale(${from.width / box.width}, ${from.height / box.height})`,
            'none',
          ],
        },
        { duration: GLIDE_MS, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)' },
      );
    }
  }

  private places() {
    const tiles = this.props.stage.current?.querySelectorAll<HTMLElement>('[data-tile]') ?? [];
    return new Map(
      [...tiles].map((tile) => [tile.dataset.tile, { tile, box: tile.getBoundingClientRect() }]),
    );
  }

  override render() {
    return this.props.children;
  }
}
