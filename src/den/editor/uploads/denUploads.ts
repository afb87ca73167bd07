import { failureText } from '@/core/api/failureText';
import { IMAGE_ITEM_KINDS } from '@/core/den/itemOptions';
import { itemSlots } from '@/core/den/shelves';
import { MAX_PINS } from '@/core/den/validateDen';
import type { DenEditorStore } from '../denEditorStore';
import { uploadDenImage } from './uploadDenImage';

/**
 * Pictures for a Den that goes on changing while they are on their way: each goes to the piece as it is by then, and
 * nowhere when that is gone or the editor has closed.
 */

async function whileUploading(store: DenEditorStore, failure: string, upload: () => Promise<void>) {
  store.setState({ uploading: true, uploadError: '' });
  try {
    await upload();
  } catch (error) {
    store.setState({ uploadError: failureText(error, failure) });
  } finally {
    store.setState({ uploading: false });
  }
}

/** For wall art or a poster. */
export const uploadFramePicture = (store: DenEditorStore, index: number, file: File) =>
  whileUploading(store, 'Could not upload this image.', async () => {
    const imageUrl = await uploadDenImage(file);
    store
      .getState()
      .changeLatest(index, (item) =>
        IMAGE_ITEM_KINDS.includes(item.type) ? { ...item, imageUrl, imageCrop: null } : null,
      );
  });

export const uploadCardPicture = (store: DenEditorStore, index: number, slot: number, file: File) =>
  whileUploading(store, 'Could not upload this picture.', async () => {
    const imageUrl = await uploadDenImage(file);
    store.getState().changeLatest(index, (item) => {
      const slots = itemSlots(item);
      const card = slots[slot];
      return card?.prop === 'card'
        ? { ...item, slots: slots.with(slot, { ...card, imageUrl, imageCrop: null }) }
        : null;
    });
  });

/** One after another; each shows as soon as it is there, and one that is refused keeps no other out. */
export const uploadBoardPhotos = (store: DenEditorStore, index: number, files: readonly File[]) =>
  whileUploading(store, 'Could not upload this image.', async () => {
    const problems: string[] = [];
    for (const file of files) {
      if ((store.getState().den.items[index]?.pins?.length ?? 0) >= MAX_PINS) {
        problems.push(`A board holds up to ${MAX_PINS} photos.`);
        break;
      }
      try {
        const imageUrl = await uploadDenImage(file);
        const isPinned = store.getState().changeLatest(index, (item) => {
          const pins = item.pins ?? [];
          return item.type === 'photoBoard' && pins.length < MAX_PINS
            ? { ...item, pins: [...pins, { imageUrl }] }
            : null;
        });
        if (!isPinned) return;
      } catch (error) {
        problems.push(`${file.name}: ${failureText(error, 'Could not upload this image.')}`);
      }
    }
    if (problems.length > 0) throw new Error(problems.join(' '));
  });
