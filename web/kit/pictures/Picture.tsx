import { useState, type ImgHTMLAttributes, type ReactNode } from 'react';

type PictureProps = Omit<ImgHTMLAttributes<HTMLImageElement>, 'alt' | 'onError' | 'src'> & {
  src: string | null | undefined;
  /** Shown if there is no picture, or if it fails to load. Default: an empty element with the same class. */
  standIn?: ReactNode;
};

/** A small picture beside its name, so `alt` is empty. Never shows the browser's icon for a broken image. */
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
