import { Ellipsis } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import { CallToolbar, HangUpButton, ToolbarEnd, ToolGroup } from './CallToolbar';
import {
  CameraButton,
  DeafenButton,
  FlipCameraButton,
  MuteButton,
  NoScreenButton,
  ScreenButton,
  type TalkStoreApi,
} from './talkButtons';

interface TalkToolbarProps {
  label: string;
  talk: TalkStoreApi;
  /** Puts all but the most needed buttons behind "More controls". */
  isPhone: boolean;
  /** What this kind of talk offers besides. */
  tools: ReactNode;
  /** What only phones have before those. */
  phoneTools: ReactNode;
  hangUpLabel: string;
  onHangUp: () => void;
  /** Told why something cannot be done here. */
  onReason: (reason: string) => void;
  /** After the red button, where there is room. */
  children?: ReactNode;
}

/** The controls under the stage of a voice channel or a direct call. */
export function TalkToolbar(props: TalkToolbarProps) {
  const { label, talk, isPhone, tools, phoneTools, hangUpLabel, onHangUp, onReason, children } = props;
  const [isMoreOpen, setMoreOpen] = useState(false);

  if (!isPhone) {
    return (
      <CallToolbar label={label}>
        <ToolGroup>
          <MuteButton talk={talk} hint="M" />
          <DeafenButton talk={talk} />
          <CameraButton talk={talk} hint="V" />
          <ScreenButton talk={talk} hint="S" />
          <NoScreenButton onReason={onReason} />
        </ToolGroup>
        <ToolGroup>{tools}</ToolGroup>
        <ToolbarEnd>
          <HangUpButton label={hangUpLabel} onClick={onHangUp} />
          {children}
        </ToolbarEnd>
      </CallToolbar>
    );
  }
  return (
    <CallToolbar label={label}>
      {isMoreOpen && (
        <ToolGroup above>
          {phoneTools}
          {tools}
          <NoScreenButton onReason={onReason} />
        </ToolGroup>
      )}
      <ToolGroup>
        <MuteButton talk={talk} />
        <CameraButton talk={talk} />
        <FlipCameraButton talk={talk} />
        <ScreenButton talk={talk} />
        <IconButton
          label="More controls"
          icon={<Ellipsis />}
          pressed={isMoreOpen}
          aria-expanded={isMoreOpen}
          onClick={() => setMoreOpen(!isMoreOpen)}
        />
      </ToolGroup>
      <HangUpButton label={hangUpLabel} onClick={onHangUp} />
    </CallToolbar>
  );
}
