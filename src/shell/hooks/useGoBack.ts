import { useNavigate } from 'react-router';

/** Goes back one step. The first page of a visit has none before it and leads to the fallback. */
export function useGoBack(): (fallback?: string) => void {
  const navigate = useNavigate();
  return (fallback = '/') => {
    // The router counts its pages in `idx`; `history.length` also counts those ahead.
    if (history.state?.idx > 0) navigate(-1);
    else navigate(fallback, { replace: true });
  };
}
