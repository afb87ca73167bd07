/*
 * Puts the memories panel together: `useMemories` supplies the notes and photos, `useNewPhoto`
 * holds a picture that is not pinned yet, and the sections below draw them. The second hook gets
 * the first one's `setError`, so that both can report to the same error note.
 */
import { useEffect } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { MemoriesProps } from '../panels';
import { SidePanel } from '../SidePanel';
import { useVisitStore } from '../visitStore';
import { Guestbook, SignForm } from './Guestbook';
import styles from './MemoriesPanel.module.css';
import { NewPhotoCard } from './NewPhotoCard';
import { PhotoWall } from './PhotoWall';
import { useMemories } from './useMemories';
import { useNewPhoto } from './useNewPhoto';

/** Where people pin photos to a Den's boards and sign its guestbook. */
export function MemoriesPanel(props: MemoriesProps) {
  const { roomId, takesPicture, snapshot, onClose } = props;
  const userId = useVisitStore((state) => state.session?.userId);
  // What remains after taking out the data and the error is passed on as `actions`, with `run` and
  // `isBusy` among it. All sections share it, so a request in one disables the buttons of the
  // others.
  const { memories, error, setError, ...actions } = useMemories(props);
  const photo = useNewPhoto(roomId, snapshot, setError);
  // Until the memories are loaded, nobody counts as a moderator.
  const shared = { roomId, userId, actions, canModerate: memories?.canModerate ?? false };

  // Only as it opens.
  useEffect(() => {
    if (takesPicture) void photo.take();
  }, []);

  return (
    <SidePanel
      className="den-editor den-memories"
      label="Memories and guestbook"
      closeLabel="Close memories"
      onClose={onClose}
      isLate={takesPicture}
      header={
        <>
          <h2>Memories</h2>
          <p>Polaroids on the wall and notes from visitors.</p>
        </>
      }
    >
      <div className={styles.content}>
        <NewPhotoCard photo={photo} roomId={roomId} actions={actions} />
        {error && <ErrorNote>{error}</ErrorNote>}
        <PhotoWall photos={memories?.photos} den={props.den} {...shared} />
        <Guestbook notes={memories?.notes} {...shared} />
      </div>
      <SignForm notes={memories?.notes} {...shared} />
    </SidePanel>
  );
}
