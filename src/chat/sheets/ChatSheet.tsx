import type { ReactNode } from 'react';
import { Sheet } from '#/ui/Sheet';

type Props = {
  title: string;
  /** The title is what somebody wrote: it is in no language of the app's. */
  written?: boolean;
  onClose(): void;
  tall?: boolean;
  footer?: ReactNode;
  children: ReactNode;
};

/** The frame of every sheet of the chat. */
export function ChatSheet(props: Props) {
  return <Sheet most="78%" shade={0.55} {...props} />;
}
