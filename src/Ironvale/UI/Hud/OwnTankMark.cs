using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Shows players by the mark on the ground below their tank which one is theirs, as long as it lives.</summary>
public sealed class OwnTankMark : Component
{
    private GroundMark m_mark = null!;
    private PlayerIdentity m_player = null!;
    private Health m_health = null!;

    protected override void OnCreated()
    {
        m_mark = Object.Require<GroundMark>();
        m_player = Object.Parent!.Require<PlayerIdentity>();
        m_health = Object.Parent.Require<Health>();
    }

    protected override void OnLateFrame() => m_mark.Enabled = m_player.IsLocalPlayer && !m_health.IsDeath();
}
