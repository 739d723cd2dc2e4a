import './activityAvatar.css';
import { BookOpen, Brain, Coffee } from 'lucide-react';
import type { ReactNode } from 'react';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import type { FriendActivity } from '../presence/friendActivity.ts';
import { activityColor } from './activityLook.ts';

/** In px. */
const AVATAR_SIZES = {
  sm: { edge: 36, text: 12, badge: 16, icon: 10, ring: 2 },
  md: { edge: 40, text: 12, badge: 18, icon: 11, ring: 2 },
  lg: { edge: 48, text: 16, badge: 20, icon: 12, ring: 2 },
  xl: { edge: 64, text: 20, badge: 26, icon: 15, ring: 3 },
  story: { edge: 50, text: 14, badge: 20, icon: 12, ring: 2.5 },
};

const BADGES = { studying: <Brain />, lesson: <BookOpen />, break: <Coffee />, free: null };

interface PersonProps {
  name: string;
  avatarUrl?: string;
  size?: keyof typeof AVATAR_SIZES;
}

/** The ring and the badge show what the friend does right now. A friend who is free has none. */
export function FriendActivityAvatar(props: PersonProps & { activity: FriendActivity }) {
  const { activity, ...person } = props;
  const { kind } = activity;
  return (
    <RingedAvatar {...person} kind={kind} tone={activityColor(activity)} badge={BADGES[kind]} />
  );
}

interface RingedAvatarProps extends PersonProps {
  /** Without a badge, the style sheet draws no ring either. */
  badge: ReactNode;
  tone?: string;
  kind?: FriendActivity['kind'];
}

export function RingedAvatar({
  name,
  avatarUrl,
  size = 'md',
  badge,
  tone,
  kind,
}: RingedAvatarProps) {
  const { edge, text, badge: badgeEdge, icon, ring } = AVATAR_SIZES[size];
  return (
    <span
      className="activity-avatar tone"
      data-kind={kind}
      style={{
        '--tone': tone,
        '--avatar-edge': `${edge}px`,
        '--avatar-text': `${text}px`,
        '--avatar-ring': `${ring}px`,
        '--avatar-badge': `${badgeEdge}px`,
        '--avatar-icon': `${icon}px`,
      }}
    >
      <Avatar name={name} avatarUrl={avatarUrl} className="activity-avatar-face" />
      {badge && <span className="activity-avatar-badge">{badge}</span>}
    </span>
  );
}
