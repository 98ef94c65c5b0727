interface ImportMetaEnv {
  readonly VITE_BASE_URL: string
  readonly VITE_WS_URL: string
  readonly VITE_BUSINESS_ID: string
  readonly VITE_SYSTEM_ID: string
  readonly VITE_SECRET_KEY: string
  readonly VITE_FACE_CHECK_URL: string
  readonly VITE_PACKAGE_NAME: string
  readonly VITE_MINI_PROGRAM_ID: string
  readonly VITE_WEB_PAGE_URL: string
  readonly VITE_WECHAT_APP_ID: string
  readonly VITE_WECHAT_UNIVERSAL_LINK: string
  readonly VITE_APP_STORE_ID: string
  readonly VITE_APP_GALLERY_URL: string
  readonly VITE_XIAOMI_MARKET_URL: string
  readonly VITE_APP_DOWNLOAD_URL: string
  readonly VITE_PLAN_PHONE_NUMBER: string
  readonly VITE_LATE_PAYMENT_TAG: string
  readonly VITE_ABOUT_FOOTER: string
  readonly VITE_PHONE?: 'android' | 'ios' | 'web'
}
