import { absent } from '@/core/ui/absent';

// What the shell places of Dens.

/** Shows the Den that is being visited. */
export const DenHost = absent();
