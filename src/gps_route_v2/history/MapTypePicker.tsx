import { AppButton } from '../../widgets/AppButton'
import normalMap from '../assets/images/vehicleDetail/map_type_normal_image.svg'
import satelliteMap from '../assets/images/vehicleDetail/map_type_satelite_image.svg'

/** Shows the kind of map that a tap changes to. */
export function MapTypePicker({ satellite, onTap }: { satellite: boolean; onTap: () => void }) {
  return (
    <AppButton.smallIcon
      label={satellite ? 'Plain map' : 'Satellite view'}
      className="floating size-40 rounded-full"
      onTap={onTap}
    >
      <img
        src={satellite ? normalMap : satelliteMap}
        alt=""
        className="size-36 rounded-full object-cover"
      />
    </AppButton.smallIcon>
  )
}
