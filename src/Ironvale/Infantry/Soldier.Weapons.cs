using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>What others can ask about the soldier's weapon. <see cref="SoldierWeapons"/> carries and fires it.</summary>
public sealed partial class Soldier
{
    /// <summary>How the soldier holds each weapon.</summary>
    public WeaponSoldier[] m_weapons { get; set; } = [];

    /// <summary>The weapon that the soldier fires now, which may be a mounted gun.</summary>
    public Weapon Weapon => autoFire.Weapon;

    /// <summary>Whether the soldier can fire at all: it neither lies on the ground nor waits to be activated.</summary>
    internal bool CanAct => !m_inRagdoll && m_Active && Object.ActiveInTree;

    /// <summary>Chooses the soldier's weapon, before clients are shown the soldier.</summary>
    /// <param name="pMask">The weapons from which one is chosen at random; none to use pWeapon.</param>
    /// <param name="pWeapon">The weapon if pMask is empty.</param>
    public void SelectWeapon(EnumWeaponSoldier pMask, Weapon pWeapon) => m_Weaponry.Select(pMask, pWeapon);

    /// <summary>Returns how the soldier holds a weapon, or an empty record if it can't hold it.</summary>
    public WeaponSoldier GetSoldierWeaponDef(Weapon pWeapon)
    {
        foreach (var mount in m_weapons)
        {
            if (mount.weaponType == pWeapon)
                return mount;
        }
        return default;
    }

    /// <summary>On the server: makes the soldier put away its weapon and sit down.</summary>
    public void Surrender()
    {
        m_Weaponry.PutAway();
        SittingOnGround();
    }

    /// <summary>Gives the soldier the posture for empty hands, but leaves the weapon in its hand.</summary>
    public void SetAnimeNoWeapon()
    {
        if (m_Anime.Hold != GameConstsAnime.c_WeaponTypeNoWeapon)
            m_Anime.SetAnime_WeaponType(GameConstsAnime.c_WeaponTypeNoWeapon);
    }

    /// <summary>Puts the soldier back into the posture for the weapon that it was created with.</summary>
    public void RestoreAnimeWeapon()
    {
        var hold = GetSoldierWeaponDef(m_Weaponry.Initial).animation;
        if (hold != m_Anime.Hold)
            m_Anime.SetAnime_WeaponType(hold);
    }
}
