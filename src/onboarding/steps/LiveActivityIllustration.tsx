const PHONE = {
  src: '/setup/live-iphone-island.webp',
  height: 409,
  alt: 'iPhone: ausgeklappte Dynamic Island mit Physik, Raum C101, Restzeit und danach Mathematik',
};

const TABLET = {
  src: '/setup/live-ipad-lock.webp',
  height: 448,
  alt: 'iPad-Sperrbildschirm: Mathematik, Restzeit, Raum 204, danach Englisch',
};

/** Shows made-up lessons in an iPhone's Dynamic Island or on an iPad's lock screen. */
export function LiveActivityIllustration({ device }: { device: string }) {
  const { src, height, alt } = device === 'iphone' ? PHONE : TABLET;
  return (
    <img
      className="mx-auto h-auto w-full max-w-104 rounded-md shadow-lg"
      src={src}
      alt={alt}
      width={880}
      height={height}
      loading="lazy"
    />
  );
}
