import { useNavigate } from 'react-router';

/** Goes back one step. The first page of a visit has none before it and leads to the fallback. */
export function useGoBack(): (fallback?: string) => void {
  const navigate = useNavigate();
  return (fallback = '/') => {
    // The router counts the pages before this one in `idx`; `history.length` includes later pages.
    if (history.state?.idx > 0) navigate(-1);
    else navigate(fallback, { replace: true });
  };
}
