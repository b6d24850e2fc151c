import './AuthImage.css';
import fallbackPicture from './fallbackPicture.svg';
import { useAuthImage } from './useAuthImage';

interface AuthImageProps {
  src?: string;
  className?: string;
}

/** A picture that needs the session; fills its box. */
export function AuthImage({ src, className = '' }: AuthImageProps) {
  const { loading, error, link } = useAuthImage(src);
  if (loading) {
    return (
      <span className="auth-img-loading">
        <span className="auth-img-spinner" />
      </span>
    );
  }
  if (error !== undefined) return <img className="auth-img" src={fallbackPicture} alt="" />;
  return <img className={`auth-img ${className}`.trim()} src={link} alt="" />;
}
