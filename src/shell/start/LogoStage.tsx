import { ProductLogo } from '@/core/ui/ProductLogo';
import appState from './appState.module.css';
import styles from './LogoStage.module.css';

/** The logo within two turning rings: the program is at work on itself. */
export function LogoStage({ size }: { size: number }) {
  return (
    <div className={styles.stage}>
      <i className={styles.glow} />
      <i className={styles.ring} />
      <i className={styles.ring} />
      <ProductLogo size={size} />
    </div>
  );
}

/** Fills the window until it is known who is here. */
export function BootSplash() {
  return (
    <div className={appState.state}>
      <LogoStage size={72} />
    </div>
  );
}
