/*
 * Lists the demo communities and builds from them the configuration that the app fetches. The
 * entries form a tree through `familyId`: a community names the id of its `qu` entry, and that one
 * the id of its `shi` entry, so 梧桐社区 leads over amberton-east to amberton. All communities share
 * one `origin` and differ by `prefix`, from which their further paths are made, such as
 * `/wutong/sync`.
 */
import type { CommunityConfig, CommunityRecord } from '../../src/api/community'

/**
 * Only what differs between communities; `communityConfig` fills in the rest. The seeds depend on
 * these values: `seedStaff` matches users by `familyId` and tests for one `prefix`, `seedPlace`
 * tests for one `name`.
 */
export type DemoCommunity = Pick<CommunityRecord, 'name' | 'prefix' | 'familyId' | 'tel' | 'address' | 'version'>

/** The communities that this server looks after; the first two are also built into the app. */
export const communities: DemoCommunity[] = [
  { name: '晴川社区', prefix: '/qingchuan', familyId: 'birchley', version: 'birchley', tel: '0555-0101', address: 'Birchley市Dunmere街道清源路18号' },
  { name: '临湖社区', prefix: '/backend_core', familyId: 'birchley', version: 'birchley', tel: '0555-0102', address: 'Birchley市Dunmere街道临湖路6号' },
  { name: '梧桐社区', prefix: '/wutong', familyId: 'amberton-east', version: 'amberton', tel: '0555-0103', address: 'Amberton市东城街道梧桐巷2号' },
  { name: '云溪社区', prefix: '/yunxi', familyId: 'cobbwell-north', version: 'cobbwell', tel: '0555-0104', address: 'Cobbwell市北苑街道云溪路31号' },
  { name: '新港社区', prefix: '/xingang', familyId: 'cobbwell-port', version: 'port', tel: '0555-0105', address: 'Cobbwell市港口街道新港大道9号' },
]

/** The community configuration as the app fetches it, for a server reached under `origin`. */
export const communityConfig = (origin: string): CommunityConfig => ({
  shi: [
    { id: 'amberton', name: 'Amberton市' },
    { id: 'cobbwell', name: 'Cobbwell市' },
  ],
  qu: [
    { id: 'amberton-east', familyId: 'amberton', name: '东城区', version: 'amberton' },
    { id: 'birchley', familyId: 'amberton', name: 'Birchley市', version: 'birchley' },
    { id: 'cobbwell-north', familyId: 'cobbwell', name: '北苑区', version: 'cobbwell' },
    { id: 'cobbwell-port', familyId: 'cobbwell', name: '港口区', version: 'port' },
  ],
  shequ: communities.map(community => ({
    ...community,
    baseUrl: origin,
    imagePrefix: 'common',
    cmsImagePrefix: 'commoncms',
    jdbcmsUrl: `${origin}/jdbcms`,
    huijiPrefix: `${community.prefix}/sync`,
    emergencyPrefix: `${community.prefix}/emergency`,
  })),
  minyi: [origin],
})
