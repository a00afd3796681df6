import { space } from '#/ui/theme';

/** The page of a tool: its first line stands as far below the store's head as that of any other. */
export const toolPage = { gap: space.m, padding: space.l, paddingTop: space.m };
