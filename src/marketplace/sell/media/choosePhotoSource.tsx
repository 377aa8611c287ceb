import { Camera, Images, type LucideIcon } from 'lucide-react'
import { type PageOpener, usePage } from '../../../toolkit/navigator'
import { CenteredDialog } from '../../../widgets/CenteredDialog'

export type PhotoSource = 'camera' | 'gallery'

/** None when the seller closes the dialog. */
export const choosePhotoSource = (navigator: PageOpener) =>
  navigator.push<PhotoSource>({ sheet: true, view: <PhotoSourceDialog /> }).result

const sources: { source: PhotoSource; label: string; Icon: LucideIcon }[] = [
  { source: 'camera', label: 'Camera', Icon: Camera },
  { source: 'gallery', label: 'Gallery', Icon: Images },
]

function PhotoSourceDialog() {
  const page = usePage<PhotoSource>()
  return (
    <CenteredDialog title="Choose from">
      <div className="flex">
        {sources.map(({ source, label, Icon }) => (
          <button
            key={source}
            type="button"
            className="medium-14 flex min-h-84 flex-1 flex-col items-center justify-center gap-8 rounded-8"
            onClick={() => page.close(source)}
          >
            <Icon size={32} className="text-brand" />
            {label}
          </button>
        ))}
      </div>
    </CenteredDialog>
  )
}
