export {};

declare module 'react' {
  interface CSSProperties {
    /** So that `style={{ '--tone': subject.color }}` needs no cast. */
    [name: `--${string}`]: string | number | undefined;
  }
}
