using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Outlines a soldier, a lorry, an aircraft or a placed gun in the colour of its side while it lives: red for enemies of this
/// device's player, white for the player's own equipment, and blue for friends. A gun stand without an owner is on the side of the
/// soldier who mans it. Without one it has no outline. Neither have revellers, who have no weapons, and jets, which bomb whatever
/// is at a smoke signal.
/// </summary>
public sealed class SideOutline : Component
{
    // The greatest distance in metres between a soldier who mans a gun and the place for one.
    private const float k_atGun = 0.6f;

    private HealthCustom m_health = null!;
    private Soldier? m_soldier;
    private mg_stand? m_stand;
    private IOwner? m_owned;

    // The colour of the outline; null while there is none.
    private Color? m_shown;
    private UIHealthBar? m_bar;
    private (Color Full, Color Zero) m_usualBar;

    protected override void OnCreated()
    {
        m_health = Object.Require<HealthCustom>();
        m_soldier = Object.Get<Soldier>();
        m_stand = Object.Get<mg_stand>();
        m_owned = Object.Get<IOwner>();
    }

    protected override void OnLateFrame()
    {
        var colour = FindColour();
        if (colour == m_shown)
            return;
        Hide();
        if (colour is { } side)
            Show(side);
    }

    // The unit may return from its pool on another side.
    protected override void OnDisabled() => Hide();

    private Color? FindColour()
    {
        if (m_health.IsDeath() || GameManager.OwnTank is not { } own || FindFighter() is not { } fighter)
            return null;
        return m_owned?.owner.Alive() == own.m_Instance ? Color.White
            : GameManager.AreOpponents(own.m_Instance, fighter) ? OwnTankMark.Enemy
            : OwnTankMark.Friend;
    }

    private void Show(Color side)
    {
        m_shown = side;
        m_bar = Object.GetInTree<UIHealthBar>(includeInactive: true);
        if (m_bar is not null)
            m_usualBar = (m_bar.m_FullHealthColor, m_bar.m_ZeroHealthColor);
        UnitOutline.Show(Object, side);
    }

    private void Hide()
    {
        if (m_shown is null)
            return;
        m_shown = null;
        Object.Get<ModelOutline>()?.Enabled = false;
        if (m_bar.IsAlive())
            (m_bar.m_FullHealthColor, m_bar.m_ZeroHealthColor) = m_usualBar;
    }

    /// <summary>Returns whose side counts: the unit itself, or the soldier at a gun without an owner. Null for none.</summary>
    private SceneObject? FindFighter()
    {
        if (m_soldier is not null)
            return m_soldier.soldierDefinition.Weapons is [{ weapon: not Weapon.none }, ..] ? Object : null;
        return m_stand is null || m_stand.owner.IsAlive() ? Object : FindGunner(m_stand);
    }

    /// <summary>Finds the soldier who mans a gun. Only the server knows that soldier; a client searches at the gun.</summary>
    private static SceneObject? FindGunner(mg_stand stand)
    {
        if (stand.AttachedSoldier is { } known)
            return known.Object;
        if (NetServer.IsActive)
            return null;
        foreach (var soldier in Soldier.s_Soldiers)
        {
            if (soldier.Object.ActiveInTree && !soldier.health.IsDeath()
                && Vector3.Distance(soldier.Position, stand.firePosition.Position) < k_atGun)
                return soldier.Object;
        }
        return null;
    }
}
