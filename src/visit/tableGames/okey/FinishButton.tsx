import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import styles from './FinishButton.module.css';
import { useTileDrop } from './tileDrag';
import { tileLabel } from './tileLabel';

interface FinishButtonProps {
  /** The tiles that may be laid off to finish. */
  finishing: readonly number[];
  selected: number | null;
  onFinish(tile: number): void;
}

export function FinishButton({ finishing, selected, onFinish }: FinishButtonProps) {
  const { handlers } = useTileDrop(onFinish);
  const [first] = finishing;
  const canFinish = selected !== null && finishing.includes(selected);
  return (
    // Around the button, because a disabled one takes no drops.
    <span
      className={cx(styles.place, first !== undefined && styles.ready)}
      {...(first !== undefined && handlers)}
    >
      <Button
        variant={canFinish ? 'primary' : 'plain'}
        data-testid="okey-finish-button"
        disabled={!canFinish}
        onClick={() => selected !== null && onFinish(selected)}
      >
        Finish{first !== undefined && !canFinish && ` (discard ${tileLabel(first)})`}
      </Button>
    </span>
  );
}
