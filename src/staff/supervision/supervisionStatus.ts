/** The Italian names of what registers, anomalies and answers can be. */
export const supervisionStatus = {
  expected: 'Da compilare',
  draft: 'Bozza',
  submitted: 'Inviato',
  submitted_anomalies: 'Inviato con anomalie',
  cancelled: 'Annullato',
  open: 'Aperta',
  in_progress: 'In corso',
  resolved: 'Risolta',
  done: 'Fatto',
  not_done: 'Non fatto',
  na: 'Non applicabile',
} as const;
