export const ReadOnlyField = ({ label, value }: { label: string; value: string }) => (
  <dl>
    <dt className="regular-14">{label}</dt>
    <dd className="regular-14 mt-4 flex min-h-44 items-center rounded-4 border border-line px-16 text-muted">
      {value}
    </dd>
  </dl>
)
