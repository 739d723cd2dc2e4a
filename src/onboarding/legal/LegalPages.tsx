import { isNativeApp } from '#/data/device/platform.ts';
import { LegalPageView } from './LegalPageView.tsx';
import { useLegalTexts } from './useLegalTexts.ts';

export function ImprintPage() {
  return <LegalPageView page={useLegalTexts().impressum} />;
}

export function PrivacyPage() {
  return isNativeApp() ? <AppPrivacyPage /> : <WebPrivacyPage />;
}

export function AppPrivacyPage() {
  return <LegalPageView page={useLegalTexts().datenschutzApp} />;
}

export function WebPrivacyPage() {
  return <LegalPageView page={useLegalTexts().datenschutzWeb} />;
}
