using System.Diagnostics.CodeAnalysis;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Ai;

/// <summary>Chooses the gun that a helicopter fires: a missile if one is ready, or else the machine gun.</summary>
internal static class HeliGuns
{
    /// <summary>
    /// The longest time, in seconds, for which the helicopter aims and fires with the machine gun after one call.
    /// </summary>
    private const float k_Burst = 0.3f;

    /// <summary>
    /// Makes the helicopter aim and fire at an enemy. Returns the gun, or null if none is ready or reaches the enemy.
    /// </summary>
    /// <param name="missileTime">
    /// The longest time, in seconds, for which the helicopter aims with a missile after one call.
    /// </param>
    public static Shooting? Fire(Heli heli, AutoFire aim, SceneObject enemy, float missileTime)
    {
        var gun = IsReady(heli.m_Missele, enemy) ? heli.m_Missele : heli.m_Dot30MachineGun;
        if (!IsReady(gun, enemy))
            return null;
        aim.m_maxSeekTimeTarget = gun == heli.m_Missele ? missileTime : k_Burst;
        aim.SetShooting(gun);
        aim.Fire(enemy, gun.PlaceToHit(enemy));
        return gun;
    }

    private static bool IsReady([NotNullWhen(true)] Shooting? gun, SceneObject enemy) =>
        gun.IsAlive() && gun.canFire && gun.TargetInRange(enemy.Position) && gun.lineOfFire.IsFree(enemy);
}
