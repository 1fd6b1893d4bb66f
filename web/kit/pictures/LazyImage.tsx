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
  /** In place of the shimmer, until the picture is there. */
  placeholder?: ReactNode;
  wrapperClassName?: string;
  wrapperStyle?: CSSProperties;
};

/** The browser still has these: they are there at once when a page is opened again. */
const shownSources = new Set<string>();
const MOST_SOURCES = 5000;

function rememberSource(source: string) {
  if (shownSources.size >= MOST_SOURCES) shownSources.clear();
  shownSources.add(source);
}

/** A picture that keeps its place while it loads. */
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
  // A picture that comes back later gets another chance.
  if (failedSource !== undefined && failedSource !== wanted) setFailedSource(undefined);
  const source = wanted === failedSource ? defaultSrc : wanted;
  const isLoaded = source !== undefined && (source === loadedSource || shownSources.has(source));

  useLayoutEffect(() => {
    // From the browser's cache it is there before anybody could listen.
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
    // Also when the browser sees a network: the way out may be dead.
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
