import './modePicker.css';
import { Play } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModeTiles } from './ModeTiles.tsx';
import { AiQuestionsRow, DirectionField, TestSizeField, ToleranceField } from './OptionFields.tsx';
import {
  LEARN_MODES,
  loadLastStudyMode,
  PLAY_MODES,
  STUDY_MODES,
  saveLastStudyMode,
} from './studyModes.ts';
import {
  DEFAULT_STUDY_OPTIONS,
  type LabelledDeck,
  type StudyModeId,
  type StudyOptions,
} from './studyOptions.ts';

export interface StudyModePickerProps extends LabelledDeck {
  /** The number of cards to study; a test can be shorter. */
  cardCount: number;
  allowAi?: boolean;
  /** Without it, the switch for AI questions turns on directly. */
  checkConsent?: CheckConsent;
  /** `soft` where the view has another primary button. */
  startVariant?: 'primary' | 'soft';
  /** Why the AI could not write the last test. */
  aiError?: string | null;
  onStartMode: (mode: StudyModeId, options: StudyOptions) => void;
}

export function StudyModePicker(props: StudyModePickerProps) {
  const { cardCount, allowAi = true, checkConsent } = props;
  const [mode, setMode] = useState(() => loadLastStudyMode() ?? 'flip');
  const [options, setOptions] = useState(DEFAULT_STUDY_OPTIONS);
  const change = (patch: Partial<StudyOptions>) => setOptions((last) => ({ ...last, ...patch }));
  // Without a keyboard, focusing the start button would only scroll the modes out of sight.
  const hasKeys = useMediaQuery('(hover: hover)');

  const isTest = mode === 'test';
  // 0 means all cards. Fewer may be due by now than when the size was chosen.
  const limit = isTest && options.limit < cardCount ? options.limit : 0;
  const aiTest = isTest && allowAi && options.aiTest;

  function selectMode(next: StudyModeId) {
    setMode(next);
    saveLastStudyMode(next);
  }

  function switchAiTest(isOn: boolean) {
    if (isOn && checkConsent) void checkConsent(() => change({ aiTest: true }));
    else change({ aiTest: isOn });
  }

  return (
    <div className="mode-picker">
      <ModeTiles heading="Lernen" modes={LEARN_MODES} selected={mode} onSelect={selectMode} />
      <ModeTiles
        heading="Spielen & Prüfen"
        modes={PLAY_MODES}
        selected={mode}
        onSelect={selectMode}
      />
      <DirectionField
        deck={props}
        value={options.direction}
        onChange={(direction) => change({ direction })}
      />
      {STUDY_MODES[mode].typed && (
        <ToleranceField value={options.tolerance} onChange={(tolerance) => change({ tolerance })} />
      )}
      {isTest && (
        <TestSizeField
          cardCount={cardCount}
          value={limit}
          onChange={(limit) => change({ limit })}
        />
      )}
      {isTest && allowAi && (
        <AiQuestionsRow value={aiTest} onChange={switchAiTest} error={props.aiError} />
      )}
      <Button
        variant={props.startVariant ?? 'primary'}
        size="lg"
        className="mode-picker-start"
        icon={<Play aria-hidden="true" />}
        disabled={cardCount === 0}
        data-autofocus={hasKeys ? '' : undefined}
        onClick={() => props.onStartMode(mode, { ...options, limit, aiTest })}
      >
        {STUDY_MODES[mode].title} starten{' '}
        <small>{countOf(limit || cardCount, 'Karte', 'Karten')}</small>
      </Button>
    </div>
  );
}
