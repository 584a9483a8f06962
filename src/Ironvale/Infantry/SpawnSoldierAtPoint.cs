/*
 * Takes soldiers from the pool and gives each a type and weapon, for callers of the static Spawn
 * or, on the first frame, from the component's own settings.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Pooling;

namespace Ironvale.Infantry;

/// <summary>Places a soldier on this device only, such as in a menu. A fixed name that nothing uses.</summary>
public sealed class SpawnSoldierAtPoint : Component
{
    public Template? m_PreFab { get; set; }

    public SoldierType m_SoldierType { get; set; }

    /// <summary>
    /// A mask above 0 overrides m_WeaponType, which counts only when the mask is 0.
    /// </summary>
    public EnumWeaponSoldier m_MaskWeaponSoldier { get; set; }

    public Weapon m_WeaponType { get; set; } = Weapon.RPG;

    /// <summary>
    /// Puts all pCount soldiers at the same pose, and appends to pResult without clearing it.
    /// </summary>
    public static void Spawn(
        Template pPreFab, bool pKeepDisabled, SoldierType pType, EnumWeaponSoldier pMask, Weapon pWeapon, int pCount,
        List<Soldier>? pResult, Vector3 pPosition, Quaternion pRotation)
    {
        for (var i = 0; i < pCount; i++)
        {
            var soldier = Pool.Require(GameConsts.PoolName).Take(pPreFab, pPosition, pRotation).Require<Soldier>();
            soldier.Object.Active = !pKeepDisabled;
            soldier.SelectSoldier(pType, null);
            // A random weapon is drawn from the soldier's soldierDefinition, so the type is
            // selected first.
            soldier.SelectWeapon(pMask, pWeapon);
            pResult?.Add(soldier);
        }
    }

    protected override void OnFirstFrame()
    {
        if (m_PreFab is { } template)
            Spawn(template, false, m_SoldierType, m_MaskWeaponSoldier, m_WeaponType, 1, null, Position, Rotation);
    }
}
