import { useState, type ImgHTMLAttributes, type ReactNode } from 'react';

type PictureProps = Omit<ImgHTMLAttributes<HTMLImageElement>, 'alt' | 'onError' | 'src'> & {
  src: string | null | undefined;
  /** What shows without it, or when it does not load: else its empty place. */
  standIn?: ReactNode;
};

/** A small picture beside the words that say the same; never the browser's sign for a broken one. */
export function Picture({ src, className, standIn, ...props }: PictureProps) {
  const [failedSource, setFailedSource] = useState<string>();
  if (!src || src === failedSource)
    return standIn === undefined ? <span className={className} aria-hidden /> : standIn;
  return (
    <img
      decoding="async"
      {...props}
      className={className}
      src={src}
      alt=""
      onError={() => setFailedSource(src)}
    />
  );
}
