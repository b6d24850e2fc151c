import { useEffect, useState } from 'react';
import { requestFile } from '~/app/net/requestLayer';
import { growthHeaders } from './growthPlanApi';

interface AuthenticatedGrowthImageProps {
  src: string;
  alt?: string;
  className?: string;
  /** Its first character stands where there is no picture. */
  fallbackText?: string;
}

const isProtected = (src: string) => src.startsWith('/api/growth-plan/');

/** A protected picture as an address to show; "" as long as there is none. */
function useGrowthImage(src: string): string {
  const [loaded, setLoaded] = useState({ src: '', url: '' });
  useEffect(() => {
    if (!isProtected(src)) return undefined;
    let isWanted = true;
    let url = '';
    requestFile({ url: src, headers: growthHeaders() }).then((file) => {
      if (!isWanted || !(file instanceof Blob)) return;
      url = URL.createObjectURL(file);
      setLoaded({ src, url });
    }, console.error);
    return () => {
      isWanted = false;
      URL.revokeObjectURL(url);
    };
  }, [src]);
  if (!isProtected(src)) return src;
  return loaded.src === src ? loaded.url : '';
}

/** A picture of the growth plan, which its service shows to its own product alone. */
export function AuthenticatedGrowthImage({
  src,
  alt = '',
  className = '',
  fallbackText = '',
}: AuthenticatedGrowthImageProps) {
  const url = useGrowthImage(src);
  const [failedUrl, setFailedUrl] = useState('');
  if (url && url !== failedUrl)
    return <img className={className} src={url} alt={alt} onError={() => setFailedUrl(url)} />;
  return (
    <span className={`${className} growth-plan__image-fallback`} aria-hidden>
      {Array.from(fallbackText)[0] ?? '✦'}
    </span>
  );
}
