/*
 * Builds the properties panel for one selected item out of smaller editors, chosen by the item's
 * type. Values come down through the item prop, and edits go back as partial objects to the
 * store's changeSelected, which is given no index. Uploads take the store and the item's index
 * instead. Common controls come first, then the fields of the kind, the actions, and last the
 * contents.
 */
import { Copy, RotateCw, Trash2 } from 'lucide-react';
import { kindOf } from '@/core/den/itemCatalog';
import { hasBrightness, IMAGE_ITEM_KINDS } from '@/core/den/itemOptions';
import { slotCount } from '@/core/den/shelves';
import type { DenItem } from '@/core/wire/den';
import { PhotoBoardPinsEditor } from '@/den/boards/PhotoBoardPinsEditor';
import { PieceIcon } from '@/den/pieces/PieceIcon';
import { Brightness } from '../controls/lines';
import { Swatches } from '../controls/Swatches';
import { uploadBoardPhotos, uploadCardPicture } from '../uploads/denUploads';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import { GameTableGuide } from './GameTableGuide';
import { KindFields } from './KindFields';
import { LabelFields } from './LabelFields';
import { Panel } from './Panel';
import { PictureFields } from './PictureFields';
import { PrecisionPosition } from './PrecisionPosition';
import styles from './properties.module.css';
import { ShelfSlotEditor } from './ShelfSlotEditor';
import { SignButton } from './SignButton';

/**
 * Both must describe the same item: fields are read from item, while uploads address it by index.
 */
interface ItemProps {
  item: DenItem;
  /** Among the Den's items. */
  index: number;
}

/**
 * Rotate is disabled for wall pieces, since their direction follows from the wall they hang on.
 */
function Actions({ isAtWall }: { isAtWall: boolean }) {
  const rotate = useDenEditor((state) => state.rotate);
  const duplicate = useDenEditor((state) => state.duplicate);
  const deleteSelected = useDenEditor((state) => state.deleteSelected);
  return (
    <div className={styles.actions}>
      <SignButton icon={RotateCw} sign="↻" disabled={isAtWall} onClick={rotate}>
        Rotate
      </SignButton>
      <SignButton icon={Copy} sign="⧉" onClick={duplicate}>
        Duplicate
      </SignButton>
      <SignButton icon={Trash2} sign="🗑" className={styles.delete} onClick={deleteSelected}>
        Delete
      </SignButton>
    </div>
  );
}

/** Pictures, photos, words and what stands on it. */
function Contents({ item, index }: ItemProps) {
  // The store itself is handed to the upload functions, so they can read and write state without
  // this component passing values in.
  const store = useDenEditorStore();
  const uploading = useDenEditor((state) => state.uploading);
  const change = useDenEditor((state) => state.changeSelected);
  const { type } = item;
  // The first match wins, and each type gets at most one editor. Picture kinds are tested before
  // the single types, and shelves come last because they are recognised by having slots rather
  // than by name.
  if (IMAGE_ITEM_KINDS.includes(type)) return <PictureFields item={item} index={index} />;
  if (type === 'wallLabel') return <LabelFields item={item} />;
  if (type === 'gameTable') return <GameTableGuide />;
  if (type === 'photoBoard') {
    return (
      <PhotoBoardPinsEditor
        item={item}
        uploading={uploading}
        onUpload={(files) => uploadBoardPhotos(store, index, files)}
        onChange={(pins) => change({ pins })}
      />
    );
  }
  // For a type without slots this yields false, which React renders as nothing, so ordinary
  // furniture shows no contents.
  return (
    slotCount(type) > 0 && (
      <ShelfSlotEditor
        item={item}
        onChange={change}
        uploading={uploading}
        onUploadCard={(file, slot) => uploadCardPicture(store, index, slot, file)}
        onImageError={() =>
          store.setState({ uploadError: 'A card picture could not load. Upload it again.' })
        }
      />
    )
  );
}

export function ItemPanel({ item, index }: ItemProps) {
  // The paragraph for this text is rendered even when the text is empty, because screen readers
  // announce changes inside a status region that is already on the page.
  const status = useDenEditor((state) => state.status);
  const change = useDenEditor((state) => state.changeSelected);
  // May be undefined for a type the catalogue lacks; the title then shows the raw type, the colour
  // falls back to an empty string, and the piece counts as standing on the floor.
  const kind = kindOf(item.type);
  const isAtWall = !!kind?.wall;
  return (
    <Panel
      label="Selected item"
      title={
        <>
          <PieceIcon type={item.type} color={item.color} size={44} />
          <b>{kind?.label ?? item.type}</b>
        </>
      }
    >
      <p role="status" className={styles.status}>
        {status}
      </p>
      <PrecisionPosition item={item} />
      <Swatches
        label="Item colour"
        prefix="Colour"
        customLabel="Custom item colour"
        value={item.color ?? kind?.color ?? ''}
        onPick={(color) => change({ color })}
      />
      <KindFields item={item} />
      {hasBrightness(item.type) && (
        <Brightness
          label="Light brightness"
          value={item.brightness}
          onChange={(brightness) => change({ brightness })}
        />
      )}
      <Actions isAtWall={isAtWall} />
      <p className={styles.hint}>
        {isAtWall
          ? 'Drag to another wall; it turns to face the room'
          : 'Drag it on the plan to move · R rotates'}{' '}
        · Delete removes · Esc deselects
      </p>
      <Contents item={item} index={index} />
    </Panel>
  );
}
