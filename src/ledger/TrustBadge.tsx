import { ShieldCheck } from 'lucide-react'

/** Makes way for the phone's keyboard. */
export const TrustBadge = () => (
  <p className="regular-14 flex items-center justify-center gap-6 bg-brand-soft px-8 py-6 text-center text-brand [@media(max-height:420px)]:hidden">
    <ShieldCheck size={20} className="shrink-0" aria-hidden />
    Aapki entry quorvanta k saath 100% safe hai
  </p>
)
