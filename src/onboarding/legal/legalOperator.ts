export interface LegalContact {
  /** The operator, or a parent who represents an operator who is a minor. */
  parentName: string;
  /** The name of an operator who is a minor; empty for any other operator. */
  childName: string;
  careOf: string;
  streetAddress: string;
  /** With the postal code. */
  city: string;
  country: string;
  email: string;
  phone: string;
}

/** The operator of a deployment, and the companies that process data for them. */
export interface LegalOperator {
  contact: LegalContact;
  webHost: string;
  backendProvider: string;
  errorReporter: string;
  mailService: string;
  /** The complaint page of the competent state commissioner for data protection. */
  complaintUrl: string;
}

/** From the settings of the build; `.env` explains them. */
export function readLegalOperator(env: Record<string, string>): LegalOperator {
  return {
    contact: {
      parentName: env.VITE_LEGAL_PARENT_NAME,
      childName: env.VITE_LEGAL_CHILD_NAME,
      careOf: env.VITE_LEGAL_CARE_OF,
      streetAddress: env.VITE_LEGAL_STREET,
      city: env.VITE_LEGAL_CITY,
      country: env.VITE_LEGAL_COUNTRY,
      email: env.VITE_SUPPORT_EMAIL || `support@${env.VITE_PUBLIC_DOMAIN}`,
      phone: env.VITE_LEGAL_PHONE,
    },
    webHost: env.VITE_LEGAL_WEB_HOST,
    backendProvider: env.VITE_LEGAL_BACKEND_PROVIDER,
    errorReporter: env.VITE_LEGAL_ERROR_REPORTER,
    mailService: env.VITE_LEGAL_MAIL_SERVICE,
    complaintUrl: env.VITE_LEGAL_COMPLAINT_URL,
  };
}

/** The c/o line is left out where the operator has none. */
export function streetLines({ careOf, streetAddress }: LegalContact): string {
  return careOf ? `${careOf}\n${streetAddress}` : streetAddress;
}
