import {
  ArrowRight,
  BookOpen,
  CalendarDays,
  ClipboardCheck,
  GraduationCap,
  Layers,
  ListTodo,
  Pencil,
  Plus,
  Timer,
  Trash2,
  TreePalm,
  Undo2,
  Users,
} from 'lucide-react';

const ICONS = {
  day: CalendarDays,
  homework: ListTodo,
  test: ClipboardCheck,
  grades: GraduationCap,
  holidays: TreePalm,
  deck: Layers,
  study: Timer,
  subject: BookOpen,
  friends: Users,
  create: Plus,
  edit: Pencil,
  delete: Trash2,
  open: ArrowRight,
  undo: Undo2,
};

export type AssistantIconName = keyof typeof ICONS;

/** The icon that stands for a topic everywhere in the assistant. */
export function AssistantIcon({ name }: { name: AssistantIconName }) {
  const Icon = ICONS[name];
  return <Icon aria-hidden="true" />;
}
