import { useState } from 'react';
import { ProfileInviteGate } from '#/onboarding/ProfileRequired';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { Tabs } from '#/ui/Tabs';
import type { CodeState } from './MissingCode';
import { GraphicForm, PostForm } from './referral/AiForms';
import { LinkForms } from './referral/LinkForms';
import { useLinks } from './referral/useLinks';

type Props = {
  origin: string;
  memberId: string;
  code: string | null;
  codeState?: CodeState;
  onRetryCode(): void;
  profileComplete?: boolean;
};

const tabs = [
  { key: 'links', label: 'Link', icon: 'Share2' },
  { key: 'copy', label: 'AI Copy', icon: 'Magic' },
  { key: 'graphic', label: 'AI Grafica', icon: 'Image' },
] as const;
type Tab = (typeof tabs)[number]['key'];

/** Makes invite links that say where they were put, and sends them. */
export function NetworkReferralPanel({ profileComplete = true, ...props }: Props) {
  return profileComplete ? <Generator {...props} /> : <ProfileInviteGate />;
}

function Generator({ origin, memberId, code, codeState, onRetryCode }: Props) {
  const [tab, setTab] = useState<Tab>('links');
  const links = useLinks({ origin, memberId, code });
  const [description, setDescription] = useState('');
  const [format, setFormat] = useState<'story' | 'post'>('story');
  return (
    <Card>
      <IconHeading icon="Sparkles" message="Generatore Referral Avanzato" />
      <Tabs chosen={tab} onChoose={setTab} tabs={tabs} />
      {tab === 'links' ? (
        <LinkForms codeState={codeState} hasCode={code !== null} links={links} onRetryCode={onRetryCode} />
      ) : null}
      {tab === 'copy' ? <PostForm description={description} onChange={setDescription} /> : null}
      {tab === 'graphic' ? <GraphicForm format={format} onChoose={setFormat} /> : null}
    </Card>
  );
}
