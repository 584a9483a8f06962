using Ironvale.Combat.Weapons;

namespace Ironvale.Net;

public static partial class Util
{
    /// <summary>Mines hurt even the one who laid them.</summary>
    public static bool isMine(Weapon weapon) =>
        weapon is Weapon.TankMine or Weapon.MineMagnetic or Weapon.MineSeek or Weapon.MineProximity;
}
