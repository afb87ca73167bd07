/*
 * Covers the page with a drawn room and a card to cancel with while a Den opens. It holds no
 * state: the parent mounts it, takes it away and decides what `onCancel` does. The drawing is
 * hidden from screen readers, which leaves them the card.
 */
import { Sofa } from 'lucide-react';
import { createPortal } from 'react-dom';
import { Button } from '@/core/ui/Button';
import { OpeningCard } from '@/visit/OpeningCard';
import styles from './DenLoader.module.css';

interface DenLoaderProps {
  name: string;
  onCancel: () => void;
}

/**
 * Seven lines in one path, 130 apart at the back wall (y 490) and 420 apart at the bottom (y 720),
 * so the boards seem to run towards the viewer. For `n` 1 the line goes from 770, 490 to 1060,
 * 720. The outer ones end beyond the view box.
 */
const FLOORBOARDS = [-3, -2, -1, 0, 1, 2, 3]
  .map((n) => `M${640 + n * 130} 490L${640 + n * 420} 720`)
  .join('');

/** A room out of focus, until the real one is there. */
export function DenLoader({ name, onCancel }: DenLoaderProps) {
  // In the body the loader is free of clipping and stacking by the elements around its parent,
  // though React events still bubble to that parent. `slice` fills the window and crops what does
  // not fit.
  return createPortal(
    <div className={styles.loader}>
      <svg viewBox="0 0 1280 720" preserveAspectRatio="xMidYMid slice" aria-hidden>
        <rect width="1280" height="720" fill="#2f4a44" />
        <path d="M0 440h1280v50H0z" fill="#cfc2aa" />
        <path d="M0 490h1280v230H0z" fill="#7c5a40" />
        <path d={FLOORBOARDS} stroke="#6a4a34" strokeWidth="3" />
        {[190, 850].map((x) => (
          <g key={x} transform={`translate(${x} 130)`}>
            <rect width="240" height="200" rx="4" fill="#f0e3c8" />
            <rect x="12" y="12" width="216" height="176" fill="#f2b98a" />
            <path d="M12 140q60-50 110-20t106-30v98H12z" fill="#6f8f7a" />
            <path d="M120 12v176M12 96h216" stroke="#f0e3c8" strokeWidth="8" />
          </g>
        ))}
        <path d="M640 0v86" stroke="#1e2f2b" strokeWidth="4" />
        <path d="M600 86h80l26 44H574z" fill="#e0a44c" />
        <path d="M400 540v-70q0-26 26-26h428q26 0 26 26v70z" fill="#223832" />
        <path d="M372 590v-84q0-18 18-18t18 18v24h464v-24q0-18 18-18t18 18v84z" fill="#2a443d" />
        <path d="M1052 590V300h8v290zM1016 300l20-70h40l20 70z" fill="#efc988" />
      </svg>
      <OpeningCard
        icon={<Sofa aria-hidden />}
        title={`Opening ${name}…`}
        note="Setting up the room, your friends and your voice"
      >
        <Button onClick={onCancel}>Cancel</Button>
      </OpeningCard>
    </div>,
    document.body,
  );
}
