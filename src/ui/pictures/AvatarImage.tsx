import { useState } from 'react';
import './AvatarImage.css';
import { useAuthImage } from './useAuthImage';

interface AvatarImageProps {
  src?: string;
  name?: string;
  /** Stands for people without a name. */
  fallbackChar?: string;
  className?: string;
  placeholderClassName?: string;
  fallbackSrc?: string;
  /** The address may name another host, which is then asked without the session. */
  isOutside?: boolean;
}

/** A person's picture, else a given one, else the first character of the name. */
export function AvatarImage({
  src = '',
  name = '',
  fallbackChar = '专',
  className = '',
  placeholderClassName = '',
  fallbackSrc = '',
  isOutside = false,
}: AvatarImageProps) {
  const { link, error } = useAuthImage(src, { isOutside });
  const [failed, setFailed] = useState<string[]>([]);
  const picture = [src && !error && link, fallbackSrc].find((one) => one && !failed.includes(one));
  if (picture) {
    return (
      <img
        className={className}
        src={picture}
        alt=""
        referrerPolicy="no-referrer"
        onError={() => setFailed((all) => [...all, picture])}
      />
    );
  }
  return (
    <span className={`avatar-placeholder ${className} ${placeholderClassName}`} aria-hidden="true">
      {Array.from(name)[0] ?? fallbackChar}
    </span>
  );
}
