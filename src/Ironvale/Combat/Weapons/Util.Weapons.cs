using Ironvale.Combat.Weapons;

namespace Ironvale.Net;

public static partial class Util
{
    /// <summary>Whether the weapon is a mine. Mines also damage the vehicle that laid them.</summary>
    public static bool isMine(Weapon weapon) =>
        weapon is Weapon.TankMine or Weapon.MineMagnetic or Weapon.MineSeek or Weapon.MineProximity;
}
