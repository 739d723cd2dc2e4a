import type { TransitionRequest } from '#/abitur/transition/transitionRequest.ts';
import type { TestPickerEntry, TestPickerMode } from '../../editors/testPicker.ts';
import type { HomeEvent, HomeEventOf } from '../events/homeEventTypes.ts';

/** What the buttons of the cards do. */
export interface HomeEventActions {
  onPlanTest: () => void;
  onLearn: () => void;
  onLearnTest: (gradeId: string) => void;
  onOpenGrades: () => void;
  onEnterGrade: (gradeId: string) => void;
  onOpenPicker: (mode: TestPickerMode, entries: TestPickerEntry[]) => void;
  onAcceptFriend: (requestId: string) => Promise<void>;
  onDeclineFriend: (requestId: string) => Promise<void>;
  onDecideClassJoin: (requestId: string, approve: boolean) => Promise<void>;
  onExcuseDone: (absenceId: string) => Promise<void>;
  onOpenExcuse: (absenceId: string) => void;
  onOpenAbi: () => void;
  onDismissAbi: () => Promise<void>;
  onOpenRegion: () => void;
  /** YYYY-MM-DD */
  onSaveBirthDate: (birthDate: string) => Promise<void>;
  onAnswerLateYear: (isSecondUpperYear: boolean) => Promise<void>;
  onOpenClasses: () => void;
  onDecideCourses: (request: TransitionRequest) => void;
  onSnoozeClasses: () => Promise<void>;
  onDeclineCourses: (groupIds: string[]) => Promise<void>;
  onShowAllHomework: () => void;
  onOpenDsb: () => void;
  onDismissDsb: () => Promise<void>;
}

export interface EventCardProps<Kind extends HomeEvent['kind']> {
  event: HomeEventOf<Kind>;
  actions: HomeEventActions;
}
