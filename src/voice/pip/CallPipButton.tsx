import { PictureInPicture2 } from 'lucide-react';
import { isNativeAndroid } from '@/core/api/platform';
import { IconButton } from '@/core/ui/IconButton';
import { type TalkSession, useCallFocusStore } from './callFocusStore';
import { usePipSource } from './usePipSource';

interface CallPipButtonProps {
  session: TalkSession;
  className?: string;
}

/** Only where there is a picture to show. On Android the system opens the window as one leaves the app. */
export function CallPipButton({ session, className }: CallPipButtonProps) {
  const open = useCallFocusStore((state) => state.open);
  const source = usePipSource(session);
  if (isNativeAndroid || !open || !source?.stream) return null;
  return (
    <IconButton
      label="Picture-in-picture"
      icon={<PictureInPicture2 />}
      className={className}
      onClick={() => open(session)}
    />
  );
}
