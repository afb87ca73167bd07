import type { ReactNode } from 'react';

interface RoomTabletProps {
  className: string;
  onHome: () => void;
  onServers: () => void;
  onSettings: () => void;
  children: ReactNode;
}

/** The frame that a room's personal tablet puts around the workspace. */
export function RoomTablet({ className, children }: RoomTabletProps) {
  return <div className={className}>{children}</div>;
}
