import { ProductLogo } from '@/core/ui/ProductLogo';
import './LogoStage.css';

/** The logo within two turning rings: the program is at work on itself. */
export function LogoStage({ size }: { size: number }) {
  return (
    <div className="logo-stage">
      <i className="logo-stage-glow" />
      <i className="logo-stage-ring" />
      <i className="logo-stage-ring" />
      <ProductLogo size={size} />
    </div>
  );
}

/** Fills the window until it is known who is here. */
export function BootSplash() {
  return (
    <div className="app-state">
      <LogoStage size={72} />
    </div>
  );
}
