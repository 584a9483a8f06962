/*
 * Handles the helicopter's death: the dust goes back to its pool, and only the authority removes
 * the object.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

public sealed partial class Heli
{
    private void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        StopDust();
        checkDetonaterSelf(pWeaponType, pNetIDByEnemy);
        if (HasAuthority)
            Util.RemoveNetworkInstance(Object);
    }
}
