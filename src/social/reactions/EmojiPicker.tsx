import { useState } from 'react';
import { EMOJI_CATEGORIES } from './emojiCategories.ts';

/** Shows one category of emojis at a time. Closing the picker is left to the caller. */
export function EmojiPicker({ onPick }: { onPick: (emoji: string) => void }) {
  const [active, setActive] = useState(EMOJI_CATEGORIES[0]);
  return (
    <>
      <div className="emoji-picker-tabs">
        {EMOJI_CATEGORIES.map((category) => (
          <button
            key={category.id}
            type="button"
            title={category.label}
            aria-label={category.label}
            aria-pressed={category === active}
            onClick={() => setActive(category)}
          >
            {category.tab}
          </button>
        ))}
      </div>
      <p className="caps px-3 pt-2.5 pb-1">{active.label}</p>
      <div
        key={active.id}
        className="grid max-h-[220px] auto-rows-[40px] grid-cols-7 overflow-y-auto overscroll-contain p-[0_6px_6px] text-xl [scrollbar-width:thin]"
      >
        {active.emojis.map((emoji) => (
          <button key={emoji} type="button" onClick={() => onPick(emoji)}>
            {emoji}
          </button>
        ))}
      </div>
    </>
  );
}
