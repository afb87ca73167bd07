/*
 * Lets the user choose, crop and remove the picture of a frame or poster. Choosing a file starts
 * an upload that is given the store and the item's index, while cropping and removing are plain
 * changes to the selected item. The crop editor and the remove button depend on imageUrl, so they
 * appear once the item has a picture.
 */
import { Image } from 'lucide-react';
import { DEFAULT_POSTER_CROP } from '@/core/den/croppedImage';
import { Button } from '@/core/ui/Button';
import type { DenItem } from '@/core/wire/den';
import { DenImageCropEditor } from '@/den/boards/DenImageCropEditor';
import { FileButton } from '../controls/FileButton';
import { uploadFramePicture } from '../uploads/denUploads';
import { PICTURE_TYPES } from '../uploads/uploadDenImage';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import styles from './properties.module.css';

/**
 * Extra props for the crop editor when the item is a poster. For a frame the spread of false adds
 * nothing, and the editor's own defaults apply.
 */
const POSTER = {
  width: 300,
  height: 444,
  defaultCrop: DEFAULT_POSTER_CROP,
  label: 'Selected poster image',
};

/** The picture in a frame or on a poster. */
export function PictureFields({ item, index }: { item: DenItem; index: number }) {
  const store = useDenEditorStore();
  // Disables the file button while an upload is running, so a second one cannot be started from
  // here.
  const uploading = useDenEditor((state) => state.uploading);
  const change = useDenEditor((state) => state.changeSelected);
  const { imageUrl } = item;
  const isPoster = item.type === 'poster';
  const choose = isPoster ? 'Choose poster image' : 'Choose image';

  // The crop belongs to the picture, so both are cleared in one change; otherwise the old crop
  // would be left for the next picture. An earlier error message goes too, as it may concern the
  // removed image.
  function remove() {
    change({ imageUrl: null, imageCrop: null });
    store.setState({ uploadError: '' });
  }

  // The crop editor is keyed by the image address, so a replaced picture mounts a fresh editor and
  // no inner state of the old one carries over.
  return (
    <div className={styles.fields}>
      <FileButton
        label="Frame image"
        accept={PICTURE_TYPES}
        disabled={uploading}
        onChoose={(file) => uploadFramePicture(store, index, file)}
      >
        <Image className="s" aria-hidden />
        {imageUrl ? 'Replace image' : choose}
      </FileButton>
      {imageUrl && (
        <>
          <DenImageCropEditor
            key={imageUrl}
            url={imageUrl}
            crop={item.imageCrop}
            onChange={(imageCrop) => change({ imageCrop })}
            onError={() =>
              store.setState({
                uploadError: `The ${isPoster ? 'poster' : 'frame'} image could not load. Upload it again.`,
              })
            }
            {...(isPoster && POSTER)}
          />
          <Button size="s" onClick={remove}>
            Remove image
          </Button>
        </>
      )}
      <p className={styles.hint}>
        JPEG, PNG or WebP, up to 100 MB and 64 megapixels. Save the room to keep changes.
      </p>
    </div>
  );
}
