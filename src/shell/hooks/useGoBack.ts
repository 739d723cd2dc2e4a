import { useNavigate } from 'react-router';

/** Goes back one page, or to the fallback from the first page of a visit. */
export function useGoBack(): (fallback?: string) => void {
  const navigate = useNavigate();
  return (fallback = '/') => {
    // The router counts the pages before this one in `idx`; `history.length` includes later pages.
    if (history.state?.idx > 0) navigate(-1);
    else navigate(fallback, { replace: true });
  };
}
