import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import type { UpperYears } from '#/data/model/schoolConstants.ts';
import type { GradingConfig } from '#/data/model/settings.ts';

/** The two years of the upper school, as the engine reads them. */
export interface AbiturInput {
  subjects: Subject[];
  allYearGrades: Grade[];
  abitur?: Partial<AbiturSettings>;
  config: GradingConfig;
  /** For the labels of the half-years. */
  year?: UpperYears;
}

/** With what decides which rules apply. */
export interface RegionalInput extends AbiturInput {
  subdivision?: string;
  /** The calendar year of the exams. */
  abiturYear?: number;
}
