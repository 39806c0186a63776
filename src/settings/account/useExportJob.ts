import { useEffect, useState, useSyncExternalStore } from 'react'

import { useSession } from '@/foundations/account/session'
import type { AccountJob } from '@/foundations/api/accountRecords'
import { useApi } from '@/foundations/api/backendContext'
import { createStore } from '@/foundations/createStore'
import { useIsOffline } from '@/foundations/queries/connection'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { logFailure } from '@/foundations/reporting/logFailure'

import { startExportChecks } from './exportChecks'

/** Download links are short-lived secrets, so they are asked for anew and never kept. */
export type ExportJob = Pick<AccountJob, 'id' | 'status'>

/** The last export of each user, for as long as the app runs. */
const jobs = createStore<Readonly<Record<string, ExportJob>>>({})

const isWorking = (job: ExportJob | undefined): boolean =>
  job?.status === 'queued' || job?.status === 'running'

const remember = (user: string, { id, status }: ExportJob) =>
  jobs.set({ ...jobs.get(), [user]: { id, status } })

/** Another export may have been asked for meanwhile; an answer about the old one must not replace it. */
function update(user: string, answer: ExportJob) {
  if (jobs.get()[user]?.id === answer.id) remember(user, answer)
}

export function useExportJob() {
  const api = useApi()
  const user = useSession().userId ?? 'signed-out'
  const isOffline = useIsOffline()
  const job = useSyncExternalStore(jobs.subscribe, jobs.get, jobs.get)[user]
  const [trouble, setTrouble] = useState<{ checkError?: unknown; stalled?: true }>({})
  const [restarts, setRestarts] = useState(0)
  const request = useApiMutation('requestExport', (backend) => backend.requestExport())

  const jobId = job?.id
  const isChecked = isWorking(job) && !isOffline
  useEffect(() => {
    if (!jobId || !isChecked) return
    return startExportChecks({
      onGiveUp: () => setTrouble({ stalled: true }),
      async check(isCurrent) {
        try {
          const answer = await api.getExport(jobId)
          if (!isCurrent()) return false
          setTrouble({})
          update(user, answer)
          return isWorking(answer)
        } catch (error) {
          if (!isCurrent()) return false
          logFailure('[account] could not check the export', error, 'account.export_check')
          setTrouble({ checkError: error })
          return false
        }
      },
    })
  }, [api, user, jobId, isChecked, restarts])

  return {
    job,
    starting: request.state.status === 'running',
    startError: request.state.error,
    checkError: trouble.checkError ?? null,
    stalled: trouble.stalled === true,
    async start() {
      setTrouble({})
      const started = await request.mutate()
      if (started) remember(user, started)
    },
    checkAgain() {
      setTrouble({})
      setRestarts((count) => count + 1)
    },
    async freshDownloadUrl(): Promise<string | null> {
      if (!jobId) return null
      const answer = await api.getExport(jobId)
      update(user, answer)
      return answer.download?.url ?? null
    },
  }
}
