import type { AppSettings } from '#/data/model/settings.ts';

type GreetingStyle = AppSettings['dashboardGreetingStyle'];

const GREETINGS: Record<
  GreetingStyle,
  [morning: string, noon: string, afternoon: string, evening: string]
> = {
  casual: ['Guten Morgen', 'Hallo', 'Hallo', 'Guten Abend'],
  formal: ['Guten Morgen', 'Guten Tag', 'Guten Tag', 'Guten Abend'],
  fun: ['Aufstehen', 'Mittag', 'Yo', 'Feierabend'],
};

export function greetingForHour(hour: number, style: GreetingStyle = 'casual'): string {
  const [morning, noon, afternoon, evening] = GREETINGS[style] ?? GREETINGS.casual;
  if (hour < 11) return morning;
  if (hour < 13) return noon;
  return hour < 18 ? afternoon : evening;
}
