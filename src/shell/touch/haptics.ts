import type { HapticsPlugin, ImpactStyle, NotificationType } from '@capacitor/haptics';
import { now } from '#/data/base/clock.ts';
import { isAndroid, isNativeApp, nativePlugin } from '#/data/device/platform.ts';
import { OBERSTUFE_PASS_POINTS } from '#/data/subjects/gradeScales.ts';

const SLIDER_TICK_PAUSE_MS = 50;

type HapticKind = 'click' | 'strong' | 'tick';

/** The app's own plugin. It feels finer than the general one, but some native shells lack it. */
interface SystemHapticsPlugin {
  perform(options: { kind: HapticKind }): Promise<void>;
}

let hapticSelectionStarted = false;

/** Haptic feedback. Callers do not wait for it, and no failure reaches a screen. */
class HapticsService {
  private readonly isNative = isNativeApp();

  light() {
    this.play(() => performHaptic('click'), 18);
  }

  medium() {
    this.play(() => performHaptic('strong'), 28);
  }

  heavy() {
    this.play(() => impact('HEAVY'), 40);
  }

  selection() {
    this.play(() => performHaptic('tick'), 16);
  }

  selectionChanged() {
    this.play(() => performHaptic('tick'), 16);
  }

  success() {
    this.play(() => notify('SUCCESS'), [15, 40, 20]);
  }

  warning() {
    this.play(() => notify('WARNING'), [30, 50, 30]);
  }

  error() {
    this.play(() => notify('ERROR'), [50, 80, 50]);
  }

  private async play(native: () => Promise<void>, webVibration: number | number[]) {
    try {
      if (this.isNative) await native();
      else navigator.vibrate?.(webVibration);
    } catch {
      // A device that cannot vibrate stays silent.
    }
  }
}

export const haptics = new HapticsService();

/** For a step of a value slider. The caller keeps `lastTick`, the time of the last vibration. */
export function tickSliderHaptic(
  value: number,
  min: number,
  max: number,
  lastTick: { current: number },
): void {
  const time = now();
  if (time - lastTick.current < SLIDER_TICK_PAUSE_MS) return;
  lastTick.current = time;

  if (value === min || value === max) haptics.light();
  else if (value === OBERSTUFE_PASS_POINTS) haptics.medium();
  else haptics.selectionChanged();
}

async function performHaptic(kind: HapticKind): Promise<void> {
  try {
    const plugin = nativePlugin<SystemHapticsPlugin>('SystemHaptics');
    if (!plugin) throw new Error('SystemHaptics is missing');
    await plugin.perform({ kind });
  } catch {
    await performGeneralHaptic(kind);
  }
}

async function performGeneralHaptic(kind: HapticKind): Promise<void> {
  const general = nativeHaptics();
  if (kind !== 'tick' || isAndroid()) {
    return impact(kind === 'strong' ? 'MEDIUM' : 'LIGHT');
  }
  if (!hapticSelectionStarted) {
    await general.selectionStart();
    hapticSelectionStarted = true;
  }
  await general.selectionChanged();
}

// Casts instead of the plugin's enums, which would load its JavaScript.
function impact(style: `${ImpactStyle}`): Promise<void> {
  return nativeHaptics().impact({ style: style as ImpactStyle });
}

function notify(type: `${NotificationType}`): Promise<void> {
  return nativeHaptics().notification({ type: type as NotificationType });
}

function nativeHaptics(): HapticsPlugin {
  const plugin = nativePlugin<HapticsPlugin>('Haptics');
  if (!plugin) throw new Error('Haptics is missing');
  return plugin;
}
