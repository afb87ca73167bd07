/*
 * Draws the button for suggestions and the roadmap, with a badge for unseen ones. A click opens
 * the window, while a long press or a right-click opens the alerts menu near the pointer.
 */
import { Lightbulb } from 'lucide-react';
import { Badge } from '@/core/ui/Badge';
import { useLongPress } from '@/core/ui/hooks/useLongPress';
import { useSuggestionsStore } from '@/servers/ideas/suggestionsStore';
import { openOverlay } from '../overlaysStore';
import { closeDrawers } from '../workspaceStore';

const MENU_RIGHT_PX = 8;
/** The button stands at the window's foot, so its menu opens upwards. */
const MENU_ABOVE_PX = 120;

/**
 * A press at 20, 700 opens the menu at 28, 580.
 */
function openAlerts(x: number, y: number): void {
  openOverlay('ideasMenu', { x: x + MENU_RIGHT_PX, y: y - MENU_ABOVE_PX });
}

export function IdeasButton() {
  const unseen = useSuggestionsStore((state) => state.unseen);
  const { handlers, fired } = useLongPress(openAlerts);
  return (
    <button
      type="button"
      className="ib"
      title="Suggestions & roadmap (right-click for alerts)"
      aria-label={`Suggestions and roadmap${unseen > 0 ? `, ${unseen} new` : ''}`}
      {...handlers}
      onClick={() => {
        // The click that follows a long press must not open the window over the menu that the
        // press has just opened.
        if (fired()) return;
        closeDrawers();
        openOverlay('ideas', true);
      }}
      onContextMenu={(event) => {
        event.preventDefault();
        openAlerts(event.clientX, event.clientY);
      }}
    >
      <Lightbulb />
      <Badge count={unseen} />
    </button>
  );
}
