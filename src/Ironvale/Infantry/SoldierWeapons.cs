using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>
/// The weapon that a soldier carries: a networked object, which the server creates. The server and each client attach it to the
/// soldier's hand. Setting m_ChangeToWeaponType makes the soldier change to another weapon.
/// </summary>
/// <param name="soldier">The soldier.</param>
/// <param name="anime">The soldier's animation.</param>
/// <param name="m_ChangeToWeaponType">The weapon that the soldier should carry, a part of the soldier's state.</param>
/// <param name="m_objectWeaponID">The network id of the weapon's object, also a part of that state.</param>
internal sealed partial class SoldierWeapons(
    Soldier soldier, SoldierAnimation anime, Synced<Weapon> m_ChangeToWeaponType, Synced<uint> m_objectWeaponID)
{
    /// <summary>The value of m_objectWeaponID while the server hasn't created the weapon yet.</summary>
    private const uint k_NotAssigned = uint.MaxValue;

    private static readonly List<EnumWeaponSoldier> m_ListZeroAlloc = new(64);

    private Weapon m_CurrentWeaponType;
    private Weapon m_InitialWeaponType;
    private bool m_ForceUpdateWeapon;
    private SceneObject? m_objectWeapon;

    /// <summary>The weapon that the soldier carries now.</summary>
    public Weapon Current => m_CurrentWeaponType;

    /// <summary>The weapon with which the soldier was created.</summary>
    public Weapon Initial => m_InitialWeaponType;

    /// <summary>Chooses the soldier's weapon. See <see cref="Soldier.SelectWeapon"/>.</summary>
    public void Select(EnumWeaponSoldier pMask, Weapon pWeapon)
    {
        if (pMask > 0)
            pWeapon = pMask.HasFlag(EnumWeaponSoldier.RandomDefineInSoldierDefinition)
                ? Weapon.randomForSoldier
                : DrawWeapon(pMask);
        if (pWeapon == Weapon.randomForSoldier)
        {
            SoldierWeaponDefinition[] known = [.. soldier.soldierDefinition.Weapons];
            pWeapon = known.WeightedSelection(known.Sum(static one => one.Weighting), static one => one.Weighting).weapon;
        }
        m_InitialWeaponType = pWeapon;
        m_ChangeToWeaponType.Value = pWeapon;
    }

    /// <summary>Prepares the soldier for a new weapon, when the soldier appears on the server or on a client.</summary>
    public void Begin(bool isServer)
    {
        m_CurrentWeaponType = Weapon.none;
        if (isServer)
            m_objectWeaponID.Value = k_NotAssigned;
    }

    /// <summary>On the server: makes the soldier put away its weapon.</summary>
    public void PutAway() => m_ChangeToWeaponType.Value = Weapon.none;

    /// <summary>On the server: gives the soldier its first weapon back.</summary>
    public void TakeBack()
    {
        m_ChangeToWeaponType.Value = m_InitialWeaponType;
        m_ForceUpdateWeapon = true;
    }

    /// <summary>Resets the weapon for the soldier's next use from the pool.</summary>
    public void Forget()
    {
        m_ForceUpdateWeapon = false;
        m_InitialWeaponType = Weapon.none;
        m_CurrentWeaponType = Weapon.none;
        m_ChangeToWeaponType.Value = Weapon.none;
        m_objectWeaponID.Value = NetObject.None;
    }

    /// <summary>Changes the weapon if the server has chosen another one. Called in every frame.</summary>
    public void UpdateWeapon()
    {
        if (m_CurrentWeaponType == m_ChangeToWeaponType && !m_ForceUpdateWeapon)
            return;
        if (!(NetServer.IsActive ? ChangeOnServer() : ChangeOnClient()))
            return;
        m_ForceUpdateWeapon = false;
        m_CurrentWeaponType = m_ChangeToWeaponType;
    }

    /// <summary>Sets the gun that the soldier fires. The gun asks the soldier before each shot.</summary>
    public void BindGun(Shooting? pGun)
    {
        if (soldier.autoFire.shooting is { } former && former != pGun)
            former.OnFire = null;
        soldier.autoFire.SetShooting(pGun);
        pGun?.OnFire = OnFire;
    }

    /// <summary>Gives the soldier the posture for a weapon.</summary>
    public void SetMecanimWeaponType(Weapon pWeapon)
    {
        anime.SetAnime_WeaponType(soldier.GetSoldierWeaponDef(pWeapon).animation);
        anime.SetAnime_Body_Horizontal(
            pWeapon is Weapon.none or Weapon.Grenade or Weapon.GreeSmokeGranade or Weapon.BodyAttack or Weapon.Pistol ? 0 : 0.9f);
    }

    /// <summary>Removes the weapon, before the soldier returns to its pool.</summary>
    public void DropWeapon()
    {
        HideMount();
        BindGun(null);
        RemoveWeapon();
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
            m_objectWeapon.Require<Shooting>().computerKills = soldier.Object;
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
        var mount = soldier.GetSoldierWeaponDef(pNext);
        if (mount.weaponPos is not { } hand)
        {
            Log.Error($"Soldier not recognise {pNext}");
            return;
        }
        var gun = weapon.GetInTree<Shooting>()!;
        gun.turret = soldier.Object;
        if (mount.fireTransform is { } muzzle)
            gun.fireTransform = muzzle;
        BindGun(gun);
        hand.Active = true;
        glueHelper.AddGlueCenter(hand, weapon);
    }

    private void HideMount()
    {
        if (!IsCarried(m_CurrentWeaponType) || soldier.GetSoldierWeaponDef(m_CurrentWeaponType).weaponPos is not { } hand)
            return;
        glueHelper.ClearGlue(hand);
        hand.Active = false;
    }

    /// <summary>On the server: returns the weapon to its pool.</summary>
    private void RemoveWeapon()
    {
        if (m_objectWeapon.Alive() is { } weapon && weapon.Get<NetObject>() is { IsServer: true })
        {
            if (soldier.autoFire.shooting?.Object == weapon)
                BindGun(null);
            Util.RemoveNetworkInstance(weapon, pDestroy: false);
        }
        m_objectWeapon = null;
    }
}
