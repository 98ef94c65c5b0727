/*
 * Answers questions about settings with fixed values; the addresses alone come from the world, by
 * way of `world.base`. No call here changes state or depends on another.
 */
import { getBasicParams, getLogo, getMallFunctionList, getShareSystemConfig, getSystemTheme } from '../src/api/config'
import { answer } from './host/answer'

/**
 * Shared by the basic parameters and the logo answer, so both name the same picture.
 */
const MiniLogo = 'static/logo.png'

// `AttachmentDomainName` and `OssDomainName` end in the slash that paths such as 'static/logo.png'
// lack at their start; `SourceDomainName` is the bare base.
answer(getBasicParams, (_params, { world }) => ({
  Title: 'Verdaqo',
  Slogon: '种地有问题，找老师问一问',
  PlatformRecord: '',
  CustomerTag: 1,
  IsInvoiceRequireExtendInfo: 0,
  SourceDomainName: world.base,
  AttachmentDomainName: `${world.base}/`,
  OssDomainName: `${world.base}/`,
  IsShowSaleCount: 1,
  MiniLogo,
  IsOpenfireCustomerService: 1,
  WXCustomerServiceUrl: '',
  WXCustomerServiceCorpID: ''
}))

answer(getSystemTheme, () => ({
  Config: { BusinessName: 'verdaqo' },
  ThemeInfo: {
    ThemeImageVisitPath: 'src',
    ThemeImagePath: 'theme',
    ThemeConfigMap: {
      MasterColor: '#1E9E4A', ButtonColor: '#1E9E4A', ButtonAAColor: '#2FB862', ButtonABColor: '#1E9E4A',
      ButtonBAColor: '#FFB347', ButtonBBColor: '#FF8A1F', TagBackgroundColor: '#E8F6EC'
    }
  }
}))

answer(getLogo, () => ({ MiniLogo, WhiteMiniLogo: 'static/logo_white.png' }))
answer(getShareSystemConfig, () => ({ TeacherReplyTimeoutMinutes: 5 }))
answer(getMallFunctionList, () => ({
  ShowCategoryTierTypeID: 2, GoodsMainImageWidth: 800, GoodsMainImageHeight: 800, IsEnableIdentification: 1,
  IsEnableInvoice: 1, IsSupportScoreMall: 1, IsEnableScoreMall: 1, IsUseVirtualAssetsVerify: 1
}))
