/** Sections and their paragraphs are numbered when they are shown. */
interface AgreementDocument {
  title: string;
  sections: [title: string, paragraphs: string[]][];
}

export interface AgreementDocumentSet {
  disclaimer: string;
  membership: AgreementDocument;
  autoRenew: AgreementDocument;
}
