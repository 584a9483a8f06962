using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Net;

public static partial class Util
{
    // Losses below this value are ignored.
    private const float k_minDebuffer = 0.1f;

    /// <summary>The speed that a vehicle loses by wear, in metres per second.</summary>
    public static float debufferSpeed(Curve speedCurve, Curve armorCurve, TankTypeDefinition definition, UnlockTank tank) =>
        Debuffer(speedCurve, definition.speed, tank);

    /// <summary>The armour that a vehicle loses by wear.</summary>
    public static float debufferArmor(Curve speedCurve, Curve armorCurve, TankTypeDefinition definition, UnlockTank tank) =>
        Debuffer(armorCurve, definition.armor, tank);

    private static float Debuffer(Curve curve, float value, UnlockTank tank)
    {
        var lost = curve.At(1 - tank.durability * GameConsts.k_INV_maxDurability) * GameConsts.k_Debuffer * value;
        return lost < k_minDebuffer ? 0 : lost;
    }
}
