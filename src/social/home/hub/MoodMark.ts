import { lazyPanel } from '@/core/ui/lazyPanel';

/** A person's mood. It knows every emoji by name, which the hub need not wait for. */
export const MoodMark = lazyPanel(() => import('@/people/MoodIcon').then((module) => module.MoodIcon));
