import type { Component } from 'vue'
import type { RoleTag } from '@/api/session'

const staffStatistics = () => import('@/pages/statistics/StaffStatistics.vue')
const organisationStatistics = () => import('@/pages/statistics/OrganisationStatistics.vue')

/**
 * What the second tab shows to each role, loaded when the tab is first opened. It loads its own data when it is
 * created; afterwards the tab tells it "refreshMessage" and "onstaticbottom".
 */
export const secondTab: Partial<Record<RoleTag, () => Promise<{ default: Component }>>> = {
  GridMember: () => import('@/pages/logs/own/KeyPersonLogs.vue'),
  AdminMember: staffStatistics,
  CommunitySecretary: staffStatistics,
  PartyBranch: organisationStatistics,
  PartyCommittee: organisationStatistics,
  GeneralPartyBranch: organisationStatistics,
  PartyMember: () => import('@/pages/claims/ClaimList.vue'),
}
