import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';

/** An upper-school year, as the engine reads it. */
export interface AbiturInput {
  subjects: Subject[];
  allYearGrades: Grade[];
  abitur?: Partial<AbiturSettings>;
  config: GradingConfig;
  /** The two class levels, for the labels of the half-years. */
  jahrgaenge?: [number, number];
}
