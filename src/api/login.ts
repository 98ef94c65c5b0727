import { action } from './action'

export const getIfImageCode = action<object, { IsEnable: number }>('share/v1/login', 'tarvex.mobilelogin.authcode.config.get')
export const getLoginType = action<object, { DefaultLoginPage: number }>('share/v1/login', 'tarvex.loginway.get')
