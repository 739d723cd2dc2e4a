/*
 * Puts the gallery sections together on one page, above the background layers. It holds no state
 * and passes no data between the sections. LookSection stands before the columns and restyles the
 * whole page, so the samples below can be compared in each look.
 */
import { HomeWallpaperLayer } from '../appearance/WallpaperLayer.tsx';
import { PageLayout } from '../kit/PageLayout.tsx';
import { BarSection, ButtonSection, ChipSection, SwitchSection } from './ChoiceSections.tsx';
import {
  CardSection,
  GradeSection,
  RowSection,
  SubjectSection,
  TypeSection,
} from './DisplaySections.tsx';
import { FormSection, SettingsRowsSection, ValueSection } from './FieldSections.tsx';
import { LookSection } from './LookSection.tsx';
import { DialogSection, EmptySection, StateSection } from './MessageSections.tsx';

/** Every control in every state: look here before you build one. */
export function KitPage() {
  // CSS columns fill from top to bottom, so the sections read down a column before the next one
  // starts. The break-inside-avoid on the children keeps a section from being split between two
  // columns.
  return (
    <main>
      <div className="aurora-layer" />
      <div className="pattern-layer" />
      <HomeWallpaperLayer />
      <div className="blobs-layer" />
      <PageLayout title="Bausteine" subtitle="Jeder Zustand einmal, in jedem Thema." topBar={false}>
        <LookSection />
        <div className="mt-4 columns-1 gap-4 *:mb-4 *:break-inside-avoid md:columns-2 xl:columns-3">
          <TypeSection />
          <ButtonSection />
          <SwitchSection />
          <ChipSection />
          <GradeSection />
          <SubjectSection />
          <BarSection />
          <SettingsRowsSection />
          <FormSection />
          <ValueSection />
          <RowSection />
          <DialogSection />
          <CardSection />
          <EmptySection />
          <StateSection />
        </div>
      </PageLayout>
    </main>
  );
}
