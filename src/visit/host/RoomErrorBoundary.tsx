/*
 * Catches what its children throw while rendering, logs it, and shows a card with a way to close
 * the room in their place.
 */
import { Component, type ReactNode } from 'react';
import { closeServerRoom } from '@/core/rooms/roomStore';
import styles from './RoomErrorBoundary.module.css';

/** Keeps a room that fails from taking the program, and the voice call, down with it. */
export class RoomErrorBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  /**
   * Nothing here sets it back, so the card stays until the boundary is unmounted.
   */
  override state = { failed: false };

  /**
   * React merges this into the state before it renders again, so the failing children are not
   * tried once more.
   */
  static getDerivedStateFromError = () => ({ failed: true });

  override componentDidCatch(error: unknown): void {
    console.error('Could not render the 3D room.', error);
  }

  override render(): ReactNode {
    if (!this.state.failed) return this.props.children;
    return (
      <div role="alert" className={styles.card}>
        <p>3D room could not load. Your voice call is still active.</p>
        <button type="button" className="btn" onClick={closeServerRoom}>
          Close room
        </button>
      </div>
    );
  }
}
