using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Gives its unit the outline of enemies while the unit lives and can attack this device's player, however the unit came into the
/// match. Revellers, who have no weapons, and gun stands that fire only with a soldier behind them have no outline.
/// </summary>
public sealed class ArmedEnemyOutline : Component
{
    private HealthCustom m_health = null!;
    private Soldier? m_soldier;
    private mg_stand? m_stand;
    private bool m_isShown;
    private UIHealthBar? m_bar;
    private (Color Full, Color Zero) m_usualBar;

    protected override void OnCreated()
    {
        m_health = Object.Require<HealthCustom>();
        m_soldier = Object.Get<Soldier>();
        m_stand = Object.Get<mg_stand>();
    }

    protected override void OnLateFrame()
    {
        var isEnemy = !m_health.IsDeath() && IsArmed() && GameManager.OwnTank is { } own
            && GameManager.AreOpponents(own.m_Instance, Object);
        if (isEnemy == m_isShown)
            return;
        if (isEnemy)
            Show();
        else
            Hide();
    }

    // The unit may return from its pool on another side.
    protected override void OnDisabled() => Hide();

    private void Show()
    {
        m_isShown = true;
        m_bar = Object.GetInTree<UIHealthBar>(includeInactive: true);
        if (m_bar is not null)
            m_usualBar = (m_bar.m_FullHealthColor, m_bar.m_ZeroHealthColor);
        UnitOutline.Show(Object, isEnemy: true);
    }

    private void Hide()
    {
        if (!m_isShown)
            return;
        m_isShown = false;
        Object.Get<ModelOutline>()?.Enabled = false;
        if (m_bar.IsAlive())
            (m_bar.m_FullHealthColor, m_bar.m_ZeroHealthColor) = m_usualBar;
    }

    private bool IsArmed() => m_soldier is not null
        ? m_soldier.soldierDefinition.Weapons is [{ weapon: not Weapon.none }, ..]
        : m_stand is null || m_stand.owner.IsAlive();
}
