import { MemberFace } from './MemberFace';
import './MemberFaces.css';

interface MemberFacesProps {
  members: readonly { id?: string; name?: string; avatar: string }[];
  /** More would crowd out what stands beside them. */
  most: number;
}

/** Who takes part, at a glance. The names belong to what stands around it. */
export const MemberFaces = ({ members, most }: MemberFacesProps) => (
  <span className="orvex-work-faces" aria-hidden="true">
    {members.slice(0, most).map(({ id, name, avatar }, index) => (
      <MemberFace key={id || index} className="orvex-work-faces__face" face={avatar} name={name} />
    ))}
    {members.length > most && <small>+{members.length - most}</small>}
  </span>
);
