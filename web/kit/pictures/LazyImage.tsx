import {
  memo,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  type CSSProperties,
  type ImgHTMLAttributes,
  type ReactNode,
  type SyntheticEvent,
} from 'react';
import './LazyImage.css';

type LazyImageProps = ImgHTMLAttributes<HTMLImageElement> & {
  alt: string;
  /** Shown when `src` is missing or fails. */
  defaultSrc?: string;
  /** Shown instead of the shimmer until the picture has loaded. */
  placeholder?: ReactNode;
  wrapperClassName?: string;
  wrapperStyle?: CSSProperties;
};

/** Pictures that have been loaded before. The browser has them in its cache, so they need no loading animation. */
const shownSources = new Set<string>();
const MOST_SOURCES = 5000;

function rememberSource(source: string) {
  if (shownSources.size >= MOST_SOURCES) shownSources.clear();
  shownSources.add(source);
}

/** A picture that reserves its space while it loads. */
export const LazyImage = memo(function LazyImage({
  src,
  alt,
  defaultSrc,
  placeholder,
  className = '',
  wrapperClassName = '',
  style,
  wrapperStyle,
  onLoad,
  onError,
  ...imageProps
}: LazyImageProps) {
  const [failedSource, setFailedSource] = useState<string>();
  const [loadedSource, setLoadedSource] = useState<string>();
  const [isAwaitingNetwork, setAwaitingNetwork] = useState(false);
  const [attempt, setAttempt] = useState(0);
  const image = useRef<HTMLImageElement>(null);

  const wanted = src || defaultSrc;
  // If a failed `src` is set again later, the picture is loaded again.
  if (failedSource !== undefined && failedSource !== wanted) setFailedSource(undefined);
  const source = wanted === failedSource ? defaultSrc : wanted;
  const isLoaded = source !== undefined && (source === loadedSource || shownSources.has(source));

  useLayoutEffect(() => {
    // A cached picture may have loaded before React has added `onLoad`.
    if (!isLoaded && image.current?.complete && image.current.naturalWidth > 0) setLoadedSource(source);
  }, [source, isLoaded]);

  useEffect(() => {
    if (!isAwaitingNetwork) return undefined;
    const tryAgain = () => {
      setAwaitingNetwork(false);
      setFailedSource(undefined);
      setAttempt(count => count + 1);
    };
    addEventListener('online', tryAgain);
    return () => removeEventListener('online', tryAgain);
  }, [isAwaitingNetwork]);

  const load = (event: SyntheticEvent<HTMLImageElement>) => {
    if (source) rememberSource(source);
    if (!isLoaded) setLoadedSource(source);
    onLoad?.(event);
  };
  const fail = (event: SyntheticEvent<HTMLImageElement>) => {
    if (defaultSrc && source !== defaultSrc) setFailedSource(source);
    // `navigator.onLine` isn't checked: it may be true without internet access.
    setAwaitingNetwork(true);
    onError?.(event);
  };

  const state = isLoaded ? 'loaded' : 'loading';
  const custom = placeholder ? 'lazy-image-wrapper--custom-placeholder' : '';
  return (
    <span
      className={`lazy-image-wrapper lazy-image-wrapper--${state} ${custom} ${wrapperClassName}`}
      style={wrapperStyle}
    >
      {!isLoaded &&
        (placeholder ? (
          <span className="lazy-image-placeholder">{placeholder}</span>
        ) : (
          <span className="lazy-image-shimmer" />
        ))}
      <img
        key={attempt}
        loading={isLoaded ? 'eager' : 'lazy'}
        decoding="async"
        {...imageProps}
        ref={image}
        src={source}
        alt={alt}
        className={`lazy-image ${isLoaded ? 'lazy-image--loaded' : ''} ${className}`}
        style={isLoaded ? style : { ...style, opacity: 0 }}
        onLoad={load}
        onError={fail}
      />
    </span>
  );
});
