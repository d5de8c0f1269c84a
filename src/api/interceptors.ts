import { relaunch, topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { endSession, leaveAccount } from '@/store/account'
import { store } from '@/store'
import { ApiErrorInit } from '@/error'
import { failureText } from '@/units/failure'
import { basicsUrl } from './community'
import RequestClient, { type Outcome, type RequestOptions } from './request'

const SESSION_ENDED = 402
const citiesWithPicker = ['Cobbwell市', 'Birchley市', 'Amberton市']

/** Connects the request client with the current community, the session and the log. */
export function installInterceptors() {
  RequestClient.interceptor.request = options => {
    options.url = `${basicsUrl()}/api${options.apiUrl}`
    options.header.Token = store.getToken()
    return options
  }

  RequestClient.interceptor.response = (outcome, options) => {
    ApiErrorInit(outcome, options)
    if (!('statusCode' in outcome) || outcome.statusCode !== SESSION_ENDED || !isOfSession(options)) return
    if (storage.get('user')) void leave(outcome)
    else leaveAccount() // nobody has logged in with it yet: the login takes another token
  }
}

/** A request without a token had no session, and a late answer to an earlier session doesn't end the current one. */
const isOfSession = ({ header: { Token }, isTrial }: RequestOptions) => !isTrial && !!Token && Token === store.getToken()

/** The user logs in again where they logged in before, and hears why. */
async function leave(answer: Outcome) {
  const page = topPage.value
  console.warn('the session has ended on', page?.route.path)
  endSession()
  const city = page?.query.type ?? ''
  await (citiesWithPicker.includes(city) ? relaunch('/pages/login/index', { type: city }) : relaunch('/pages/login/temporary'))
  toast(failureText(answer, '登录已失效，请重新登录！'), 3000)
}
