/*
 * Shows a dialog for changing the name, description and spoiler mark of one file that waits to be
 * sent. The edits stay in local state until `onSave` hands them over, whereas a rotated picture
 * goes out at once through `onReplace`. While a rotation runs, `turning` keeps the dialog busy and
 * its buttons disabled. Save, Cancel and the dialog's own ways out all end in the same `close`.
 */
import { FileText, RotateCcw, RotateCw } from 'lucide-react';
import { useState } from 'react';
import { useLastWordsInWindow } from '@/core/notifications/useLastWords';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { Field, TextArea } from '@/core/ui/Field';
import { SwitchLine } from '@/core/ui/SwitchLine';
import styles from './AttachmentEditor.module.css';
import { type QuarterTurn, rotateImage } from './rotateImage';

/** A file that waits to be sent, as far as it can be edited. */
interface EditableAttachment {
  /** Local object address of the file. */
  url: string;
  /**
   * Chooses the preview; only an `image` can be rotated.
   */
  kind: 'image' | 'video' | 'file';
  name: string;
  /** MIME type. */
  type: string;
  description: string;
  spoiler: boolean;
}

/**
 * What a save hands over: all three values, whether or not they were changed.
 */
interface AttachmentEdits {
  name: string;
  description: string;
  spoiler: boolean;
}

/**
 * Without `onReplace` the rotation buttons are left out, even for a picture.
 */
interface AttachmentEditorProps {
  item: EditableAttachment;
  onSave: (edits: AttachmentEdits) => void;
  /** Takes over a turned image and its object address at once, whether or not the edits are saved. */
  onReplace?: (file: File, url: string) => void;
  onClose: () => void;
}

export function AttachmentEditor({ item, onSave, onReplace, ...props }: AttachmentEditorProps) {
  // `item` is read for these three states at the first render only. A new `item` for the same
  // file, as after a rotation, therefore leaves alone what has been typed; editing another file
  // takes a freshly mounted editor.
  const [name, setName] = useState(item.name);
  const [description, setDescription] = useState(item.description);
  const [spoiler, setSpoiler] = useState(item.spoiler);
  const [turning, setTurning] = useState(false);
  // The words are empty both for an untouched description and for one that was cleared. Clearing
  // is noticed only by the comparison in `unsaved`, which also covers the name and the spoiler
  // mark.
  const close = useLastWordsInWindow(props.onClose, {
    title: `The description of ${item.name} was not saved`,
    words: description === item.description ? '' : description.trim(),
  });

  const save = () => {
    // A blank name falls back to the old one: "  " for a.png is saved as a.png. The description
    // may be empty and is passed on untrimmed.
    onSave({ name: name.trim() || item.name, description, spoiler });
    close();
  };

  const rotate = async (turn: QuarterTurn) => {
    // Two turns at once would both start from the same `item.url`, and the later result would
    // replace the earlier one instead of adding to it.
    if (!onReplace || turning) return;
    setTurning(true);
    const turned = await rotateImage(item.url, turn, item.type);
    // With `null` the file stays as it was, and only the buttons are released.
    if (turned) {
      // Carries the name typed so far, even though it is not saved yet, and the type of the turned
      // picture itself.
      const file = new File([turned], name.trim() || item.name, { type: turned.type });
      // Once the parent passes this address back as `item.url`, the next rotation starts from it:
      // two left turns then add up to 180 degrees.
      onReplace(file, URL.createObjectURL(file));
    }
    setTurning(false);
  };

  return (
    <Dialog
      title="Modify Attachment"
      mark="am-overlay"
      closeLabel="Close"
      // Sent before it is turned, it would go out as it was.
      busy={turning}
      unsaved={name !== item.name || description !== item.description || spoiler !== item.spoiler}
      onClose={close}
    >
      <div className="stack">
        <div className={styles.preview}>
          {item.kind === 'image' && <img src={item.url} alt={description} />}
          {item.kind === 'video' && (
            // biome-ignore lint/a11y/useMediaCaption: people's own videos come without captions.
            <video src={item.url} controls playsInline />
          )}
          {item.kind === 'file' && <FileText className="l" aria-hidden />}
        </div>
        {item.kind === 'image' && onReplace && (
          <div className="wrap">
            <Button size="s" title="Rotate left" disabled={turning} onClick={() => rotate('left')}>
              <RotateCcw className="s" aria-hidden /> Rotate left
            </Button>
            <Button size="s" title="Rotate right" disabled={turning} onClick={() => rotate('right')}>
              <RotateCw className="s" aria-hidden /> Rotate right
            </Button>
          </div>
        )}
        <Field label="Filename" value={name} onChange={(event) => setName(event.target.value)} />
        <TextArea
          label="Description (Alt Text)"
          placeholder="Add a description"
          rows={3}
          value={description}
          onChange={(event) => setDescription(event.target.value)}
        />
        <SwitchLine label="Mark as spoiler" on={spoiler} onChange={setSpoiler}>
          <span className="grow">Mark as spoiler</span>
        </SwitchLine>
      </div>
      <DialogActions>
        <Button variant="quiet" disabled={turning} onClick={close}>
          Cancel
        </Button>
        <Button variant="primary" busy={turning} onClick={save}>
          Save
        </Button>
      </DialogActions>
    </Dialog>
  );
}
