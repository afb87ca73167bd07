import { cx } from '@/core/ui/cx';
import styles from './GamePrice.module.css';

interface GamePriceProps {
  /** As the store writes it. */
  price: string;
  discount: number;
  free?: boolean;
}

/** What a game costs, with what is taken off it before that. */
export function GamePrice({ price, discount, free }: GamePriceProps) {
  return (
    <span className={cx('num', styles.price)}>
      {discount > 0 && <em>−{discount}%</em>}
      <span className={cx((free || !price) && styles.free)}>
        {free ? 'Free' : price || 'Price unavailable'}
      </span>
    </span>
  );
}
