/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly VITE_CRASH_REPORTS?: string
  readonly VITE_REST_HOST?: string
  readonly VITE_FALLBACK_TOKEN?: string
  readonly VITE_STATIC_CONTENT_HOST?: string
  readonly VITE_SHARE_LINK_HOST?: string
  readonly VITE_SUPPORT_NUMBER?: string
  readonly VITE_FALLBACK_TICKET_ID?: string
  /** Lets the simulated host open the booking of an installer's visit. */
  readonly VITE_INSTALLER_VISIT?: string
}
