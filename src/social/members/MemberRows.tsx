import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { ServerMember } from '@/core/wire/servers';

const PART_LENGTH = 40;
const ROW_PX = 46;
/** Drawn beyond the edges of the list, so that rows are there before they are scrolled to. */
const BEYOND_PX = 800;

interface MemberRowsProps {
  members: readonly ServerMember[];
  renderMember: (member: ServerMember) => ReactNode;
}

/**
 * The rows of a group. Large servers have thousands, each of which follows its person: only the parts of the list near
 * the visible one are drawn, so that whoever comes or goes costs no more than in a small server.
 */
export function MemberRows({ members, renderMember }: MemberRowsProps) {
  if (members.length <= PART_LENGTH) return members.map(renderMember);
  return Array.from({ length: Math.ceil(members.length / PART_LENGTH) }, (_, part) => {
    const start = part * PART_LENGTH;
    return (
      <Part
        key={part}
        isFirst={part === 0}
        members={members.slice(start, start + PART_LENGTH)}
        renderMember={renderMember}
      />
    );
  });
}

function Part({ isFirst, members, renderMember }: MemberRowsProps & { isFirst: boolean }) {
  const part = useRef<HTMLDivElement>(null);
  const [isNear, setIsNear] = useState(isFirst);

  useEffect(() => {
    const element = part.current;
    if (!element) return;
    const observer = new IntersectionObserver(
      (entries) => {
        const near = entries.at(-1)?.isIntersecting ?? false;
        // Keys would lead nowhere if the row that has the focus went away.
        setIsNear(near || element.contains(document.activeElement));
      },
      { root: element.closest('.scroll'), rootMargin: `${BEYOND_PX}px 0px` },
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, []);

  return (
    <div ref={part} style={isNear ? undefined : { height: members.length * ROW_PX }}>
      {isNear && members.map(renderMember)}
    </div>
  );
}
