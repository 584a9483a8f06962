using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>
/// The weapon that the soldier carries: a networked object, which the server creates. The server and each client attach it to the
/// soldier's hand. Setting m_ChangeToWeaponType makes the soldier change to another weapon.
/// </summary>
public sealed partial class Soldier
{
    /// <summary>The value of m_objectWeaponID while the server hasn't created the weapon yet.</summary>
    private const uint k_NotAssigned = uint.MaxValue;

    private static readonly List<EnumWeaponSoldier> m_ListZeroAlloc = new(64);

    private Weapon m_CurrentWeaponType;
    private Weapon m_InitialWeaponType;
    private bool m_ForceUpdateWeapon;
    private SceneObject? m_objectWeapon;

    /// <summary>The weapon that the soldier fires now, which may be a mounted gun.</summary>
    public Weapon Weapon => autoFire.Weapon;

    /// <summary>Chooses the soldier's weapon, before clients are shown the soldier.</summary>
    /// <param name="pMask">The weapons from which one is chosen at random; none to use pWeapon.</param>
    /// <param name="pWeapon">The weapon if pMask is empty.</param>
    public void SelectWeapon(EnumWeaponSoldier pMask, Weapon pWeapon)
    {
        if (pMask > 0)
            pWeapon = pMask.HasFlag(EnumWeaponSoldier.RandomDefineInSoldierDefinition)
                ? Weapon.randomForSoldier
                : DrawWeapon(pMask);
        if (pWeapon == Weapon.randomForSoldier)
        {
            SoldierWeaponDefinition[] known = [.. soldierDefinition.Weapons];
            pWeapon = known.WeightedSelection(known.Sum(static one => one.Weighting), static one => one.Weighting).weapon;
        }
        m_InitialWeaponType = pWeapon;
        m_ChangeToWeaponType.Value = pWeapon;
    }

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
        m_ChangeToWeaponType.Value = Weapon.none;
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
        var hold = GetSoldierWeaponDef(m_InitialWeaponType).animation;
        if (hold != m_Anime.Hold)
            m_Anime.SetAnime_WeaponType(hold);
    }

    private static Weapon DrawWeapon(EnumWeaponSoldier pMask)
    {
        m_ListZeroAlloc.Clear();
        foreach (var flag in weaponSoldierLinkS.s_EnumWeaponSoldier)
        {
            if (pMask.HasFlag(flag))
                m_ListZeroAlloc.Add(flag);
        }
        return weaponSoldierLinkS.EnumWeaponSoldierToWeapon(RandomSource.Shared.Pick(m_ListZeroAlloc));
    }

    private static bool IsCarried(Weapon pWeapon) => pWeapon is not (Weapon.none or Weapon.BodyAttack);

    private void UpdateWeapon()
    {
        if (m_CurrentWeaponType == m_ChangeToWeaponType && !m_ForceUpdateWeapon)
            return;
        if (!(NetServer.IsActive ? ChangeOnServer() : ChangeOnClient()))
            return;
        m_ForceUpdateWeapon = false;
        m_CurrentWeaponType = m_ChangeToWeaponType;
    }

    private bool ChangeOnServer()
    {
        RemoveWeapon();
        Weapon next = m_ChangeToWeaponType;
        if (!IsCarried(next))
            m_objectWeaponID.Value = NetObject.None;
        else if (InventoryManager.Instance?.GetItem(next).m_PrefabWeapon is { } template && Pool.Find(Util.k_Pool) is { } pool)
        {
            m_objectWeapon = pool.Take(template, GameConsts.k_parkPos);
            NetServer.Spawn(m_objectWeapon);
            m_objectWeaponID.Value = m_objectWeapon.Require<NetObject>().NetId;
            m_objectWeapon.Require<Shooting>().computerKills = Object;
        }
        SetMecanimWeaponType(next);
        ChangeMount(next);
        return true;
    }

    private bool ChangeOnClient()
    {
        if (m_objectWeaponID == k_NotAssigned || (m_objectWeaponID == NetObject.None && m_ChangeToWeaponType != Weapon.none))
            return false;
        var found = m_objectWeaponID == NetObject.None ? null : NetObject.Find(m_objectWeaponID)?.Object;
        if (found is null && m_objectWeaponID != NetObject.None)
            return false;
        m_objectWeapon = found;
        ChangeMount(m_ChangeToWeaponType);
        return true;
    }

    private void ChangeMount(Weapon pNext)
    {
        HideMount();
        if (!IsCarried(pNext) || m_objectWeapon.Alive() is not { } weapon)
            return;
        var mount = GetSoldierWeaponDef(pNext);
        if (mount.weaponPos is not { } hand)
        {
            Log.Error($"Soldier not recognise {pNext}");
            return;
        }
        var gun = weapon.GetInTree<Shooting>()!;
        gun.turret = Object;
        if (mount.fireTransform is { } muzzle)
            gun.fireTransform = muzzle;
        BindGun(gun);
        hand.Active = true;
        glueHelper.AddGlueCenter(hand, weapon);
    }

    private void HideMount()
    {
        if (!IsCarried(m_CurrentWeaponType) || GetSoldierWeaponDef(m_CurrentWeaponType).weaponPos is not { } hand)
            return;
        glueHelper.ClearGlue(hand);
        hand.Active = false;
    }

    /// <summary>Sets the gun that the soldier fires. The gun asks the soldier before each shot.</summary>
    private void BindGun(Shooting? pGun)
    {
        if (autoFire.shooting is { } former && former != pGun)
            former.OnFire = null;
        autoFire.SetShooting(pGun);
        pGun?.OnFire = OnFire;
    }

    private void SetMecanimWeaponType(Weapon pWeapon)
    {
        m_Anime.SetAnime_WeaponType(GetSoldierWeaponDef(pWeapon).animation);
        m_Anime.SetAnime_Body_Horizontal(
            pWeapon is Weapon.none or Weapon.Grenade or Weapon.GreeSmokeGranade or Weapon.BodyAttack or Weapon.Pistol ? 0 : 0.9f);
    }

    /// <summary>On the server: returns the weapon to its pool.</summary>
    private void RemoveWeapon()
    {
        if (m_objectWeapon.Alive() is { } weapon && weapon.Get<NetObject>() is { IsServer: true })
        {
            if (autoFire.shooting?.Object == weapon)
                BindGun(null);
            Util.RemoveNetworkInstance(weapon, pDestroy: false);
        }
        m_objectWeapon = null;
    }

    private void DropWeapon()
    {
        HideMount();
        BindGun(null);
        RemoveWeapon();
    }
}
