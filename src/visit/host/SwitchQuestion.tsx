/*
 * Asks whether to give up the current room for another and hands the answer to `resolve`. True
 * comes from the primary button alone; the other button and closing the dialog both answer false.
 */
import { Armchair, ArrowRight, DoorOpen } from 'lucide-react';
import { useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import styles from './SwitchQuestion.module.css';

interface SwitchQuestionProps {
  name: string;
  resolve: (answer: boolean) => void;
}

export function SwitchQuestion({ name, resolve }: SwitchQuestionProps) {
  // Given to the dialog as its initial focus, so that pressing Enter or space straight away keeps
  // the current room.
  const stay = useRef<HTMLButtonElement>(null);
  return (
    <Dialog
      role="alertdialog"
      title="Switch rooms?"
      note={`Joining ${name} will leave your current room and its voice channel. Browsing messages and servers does not require leaving.`}
      mark="prompt-overlay"
      onClose={() => resolve(false)}
      initialFocus={stay}
      className={styles.question}
    >
      <p className={styles.way} aria-hidden>
        <Armchair />
        <ArrowRight />
        <DoorOpen />
      </p>
      <DialogActions>
        <Button ref={stay} onClick={() => resolve(false)}>
          Stay here
        </Button>
        <Button variant="primary" onClick={() => resolve(true)}>
          Leave and switch
        </Button>
      </DialogActions>
    </Dialog>
  );
}
