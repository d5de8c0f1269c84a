import { version as release } from '../package.json'
import type { CommunityRecord } from './api/community'

/**
 * All that a deployment changes. Every address and key is also a VITE_… variable; without any, the app talks to the
 * demo server that serves it.
 */
const env = import.meta.env
const here = globalThis.location?.origin ?? ''

/** Shown as the app's version; "test" in it turns on test servers and test-only features. */
export const version: string = env.VITE_VERSION ?? `v${release}`
export const isTestBuild = version.includes('test')

/** Serves the list of communities, the update file and the agreement pages. */
export const configServer: string = env.VITE_CONFIG_SERVER ?? here
const testConfigServer: string = env.VITE_TEST_CONFIG_SERVER ?? configServer
/** The configuration files of test builds come from the test server; the agreement pages never do. */
export const filesServer = isTestBuild ? testConfigServer : configServer

/** The street office's web application ("街道/OA"). */
export const streetOffice: string = isTestBuild
  ? (env.VITE_TEST_STREET_OFFICE ?? `${here}/jiedao/test`)
  : (env.VITE_STREET_OFFICE ?? `${here}/jiedao`)

/** The role that a registration asks for; the community's staff decides whether it is given. */
export const registrationRole: string = env.VITE_REGISTRATION_ROLE ?? '5faaa1089f77e04c7e5349c1'

/** Whom users call when the app itself gives trouble. */
export const hotline: string = env.VITE_HOTLINE ?? '0555-0100'
/** Stands at the end of the personal centre. */
export const publisher: string = env.VITE_PUBLISHER ?? '© Civora'

/** Whether the staff keeps logs of its own work and rates one another's. */
export const canEnterPerformance: boolean = env.VITE_PERFORMANCE === 'true'

// The collectors' map; an empty text means none. Tiles, look-up and stored records must share one coordinate system.

/** With {z}, {x} and {y}. */
export const mapTiles: string = env.VITE_MAP_TILES ?? `${here}/map/tiles/{z}/{x}/{y}`
/** What the tiles' licence wants to be said on the map. */
export const mapCredit: string = env.VITE_MAP_CREDIT ?? (env.VITE_MAP_TILES ? '' : '演示地图')
/** Tells the address of a place; {point} stands for "latitude,longitude". */
export const addressService: string = env.VITE_ADDRESS_SERVICE ?? `${here}/map/address?location={point}`

/** Public key (PEM body, ECDSA P-256) that update packages are signed with; without it no package is installed. */
export const updateKey: string = env.VITE_UPDATE_KEY ?? ''

/** The communities that the entry page offers without asking any server; VITE_COMMUNITIES holds them as JSON. */
export const builtInCommunities: CommunityRecord[] = env.VITE_COMMUNITIES
  ? (JSON.parse(env.VITE_COMMUNITIES) as CommunityRecord[])
  : [
      builtIn('晴川社区', '/qingchuan', '0555-0101', 'Birchley市Dunmere街道清源路18号'),
      builtIn('临湖社区', '/backend_core', '0555-0102', 'Birchley市Dunmere街道临湖路6号'),
    ]

function builtIn(name: string, prefix: string, tel: string, address: string): CommunityRecord {
  return {
    name,
    familyId: 'birchley',
    version: 'birchley',
    baseUrl: here,
    prefix,
    imagePrefix: 'common',
    cmsImagePrefix: 'commoncms',
    jdbcmsUrl: `${here}/jdbcms`,
    contentUrl: here,
    tel,
    address,
    huijiPrefix: `${prefix}/sync`,
    emergencyPrefix: `${prefix}/emergency`,
    compatibleVersion: '',
    versionType: '',
  }
}
