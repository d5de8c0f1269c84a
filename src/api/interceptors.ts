import { relaunch, topPage } from '@/platform/pages'
import { endSession } from '@/store/account'
import { store } from '@/store'
import { ApiErrorInit } from '@/error'
import { basicsUrl } from './community'
import RequestClient from './request'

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
    // a late answer to an earlier session doesn't end the current one
    const isCurrent = options.header.Token === store.getToken()
    if ('statusCode' in outcome && outcome.statusCode === SESSION_ENDED && isCurrent) leave()
  }
}

/** The user logs in again where they logged in before. */
function leave() {
  const page = topPage.value
  console.warn('the session has ended on', page?.route.path)
  endSession()
  const city = page?.query.type ?? ''
  if (citiesWithPicker.includes(city)) void relaunch('/pages/login/index', { type: city })
  else void relaunch('/pages/login/temporary')
}
