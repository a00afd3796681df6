import { createContext } from 'react';

/** What the place around a section already shows as its name: the section doesn't say it again. */
export const PlaceName = createContext<string | undefined>(undefined);
