import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { LEGAL_OPERATOR } from '../../legal/legalContact.ts';

export const FAQ_ENTRIES: { q: string; a: ReactNode }[] = [
  { q: 'Was kostet pultino?', a: 'pultino ist zurzeit kostenlos und zeigt keine Werbung.' },
  {
    q: 'Brauche ich ein Konto?',
    a: 'Nein. Ohne Konto bleiben Fächer, Noten, Aufgaben und Stundenplan auf deinem Gerät. Ein Konto brauchst du nur, um Geräte abzugleichen, mit Freunden und deiner Klasse zu teilen oder die KI-Funktionen zu nutzen.',
  },
  {
    q: 'Wo liegen meine Daten?',
    a: (
      <>
        Ohne Konto nur auf deinem Gerät. Mit Konto auf einem Server von{' '}
        {LEGAL_OPERATOR.backendProvider} in Frankfurt am Main. Die KI-Funktionen laufen über Mistral
        AI in Frankreich; deine Eingaben werden nicht zum Training verwendet. Alles Weitere steht in
        der <Link to="/datenschutz">Datenschutzerklärung</Link>.
      </>
    ),
  },
  {
    q: 'Geht pultino auch ohne Internet?',
    a: 'Ja. Planer, Noten, Stundenplan und Karteikarten funktionieren offline. Abgleich, Freunde und Klasse sowie die KI-Funktionen brauchen eine Verbindung.',
  },
  {
    q: 'Läuft es auf dem Schul-iPad ohne App Store?',
    a: 'Ja. Öffne die Web-App im Browser und füge sie zum Home-Bildschirm hinzu, dort läuft sie im Vollbild wie eine App. Die Anleitung findest du oben unter „App laden“.',
  },
  {
    q: 'Für welche Bundesländer und Schularten passt es?',
    a: 'Für alle 16 Bundesländer mit ihren Ferien und Notenregeln, auch für die Oberstufe mit Punkten und Abiturberechnung. In Bayern außerdem für FOS und BOS, aber ohne Berechnung des Fachabiturs.',
  },
  {
    q: 'Macht die KI meine Hausaufgaben?',
    a: 'Nein. Sie hilft beim Erfassen und Lernen: Sie liest Aufgaben aus Fotos oder Handschrift, übernimmt deinen Stundenplan vom Foto, macht Karteikarten aus deinem Material und baut Tests aus deinen Karten. Lösungen schreibt sie nicht.',
  },
  {
    q: 'Ab welchem Alter kann ich pultino nutzen?',
    a: 'Planer, Noten und Stundenplan in jedem Alter, die KI-Funktionen ab 13. Unter 16 brauchst du für Freunde, Teilen und KI die Zustimmung deiner Eltern. Sie bekommen dafür eine E-Mail mit einem Link.',
  },
  {
    q: 'Wie lösche ich mein Konto?',
    a: 'Das geht jederzeit in den Einstellungen. Vorher kannst du dort deine Daten exportieren.',
  },
];
