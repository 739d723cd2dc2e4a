import { useRef, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { PencilAction } from '../recognition/localOcrPlugin.ts';
import { InkPad } from './InkPad.ts';
import { renderStrokesToPng } from './ink.ts';
import { controlPencilSurface, finishPencilSurface, TOOL_FAILED } from './pencilSurfaceService.ts';
import { type PencilSurfaceOptions, usePencilSurface } from './usePencilSurface.ts';

export type Paper = ReturnType<typeof usePaper>;

/** What the pupil writes on: the native pencil surface where it is active, else a canvas. */
export function usePaper(isPencil: boolean, surface: PencilSurfaceOptions) {
  const area = useRef<HTMLDivElement>(null);
  const [hasInk, setHasInk] = useState(false);
  const [pad] = useState(() => new InkPad(setHasInk));
  const [tool, setTool] = useState<'pen' | 'eraser'>('pen');
  usePencilSurface(area, surface);

  function control(action: PencilAction): void {
    controlPencilSurface(action).catch((cause) =>
      surface.onError(backendFailureText(cause, TOOL_FAILED)),
    );
  }

  function chooseTool(next: typeof tool): void {
    if (next === tool) return;
    setTool(next);
    control(next);
  }

  return {
    area,
    isPencil,
    attachCanvas: pad.attach,
    /** The native surface does not report whether it has ink. */
    mayHaveInk: isPencil || hasInk,
    tool,
    chooseTool,
    undo: () => (isPencil ? control('undo') : pad.undo()),
    clear: () => (isPencil ? control('clear') : pad.clear()),
    toImage: () => (isPencil ? finishPencilSurface() : renderStrokesToPng(pad.strokes)),
  };
}
