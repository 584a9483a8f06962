using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Marks the player's living tank with a sign on the ground and a white outline, so that it can be recognised whatever its colour
/// and the ground are. Other tanks of the player's side have a thin blue outline, and enemies a red one and a red health bar.
/// </summary>
public sealed class OwnTankMark : Component
{
    /// <summary>The colour of the outline around enemies.</summary>
    public static readonly Color Enemy = Color.FromRgb(0xFF4A30);

    /// <summary>The colour of the outline around the player's friends.</summary>
    public static readonly Color Friend = Color.FromRgb(0x9CCBFF);

    // The widths of the outlines: of the player's own tank and enemies, and of other tanks on the player's side. In pixels of a
    // picture that is 720 pixels high.
    private const float k_width = 2.5f;
    private const float k_friendsWidth = 1.2f;

    private GroundMark m_mark = null!;
    private PlayerIdentity m_player = null!;
    private Health m_health = null!;
    private ModelOutline m_outline = null!;
    private UIHealthBar? m_bar;
    private (Color Full, Color Zero) m_usualBar;

    /// <summary>
    /// The colour of the outline while this tank matters to the player, for example because it destroyed the player's tank. A
    /// destroyed tank then has an outline too. Null for the usual colour.
    /// </summary>
    [NotAuthored] public Color? Highlight { get; set; }

    protected override void OnCreated()
    {
        m_mark = Object.Require<GroundMark>();
        m_player = Object.Parent!.Require<PlayerIdentity>();
        m_health = Object.Parent.Require<Health>();
        m_outline = Object.Parent.Require<ModelOutline>();
        m_outline.Attached = Object.Parent.Require<Shooting>().MountedShells;
    }

    protected override void OnFirstFrame()
    {
        m_bar = Object.Parent!.GetInTree<UIHealthBar>(includeInactive: true);
        if (m_bar is not null)
            m_usualBar = (m_bar.m_FullHealthColor, m_bar.m_ZeroHealthColor);
    }

    protected override void OnLateFrame()
    {
        var lives = !m_health.IsDeath();
        m_mark.Enabled = m_player.IsLocalPlayer && lives;
        m_outline.Enabled = lives || Highlight is not null;
        var isEnemy = IsEnemy();
        ColourBar(isEnemy);
        m_outline.Colour = Highlight ?? (isEnemy ? Enemy : m_player.IsLocalPlayer ? Color.White : Friend);
        m_outline.Width = isEnemy || m_player.IsLocalPlayer ? k_width : k_friendsWidth;
        m_outline.IsSolidWhenHidden = m_player.IsLocalPlayer;
        m_outline.Shade = m_player.IsLocalPlayer ? m_player.m_Color.Value : Color.Lerp(m_outline.Colour, Color.Black, 0.3f);
    }

    private void ColourBar(bool isEnemy)
    {
        var (full, zero) = isEnemy ? (Enemy, Enemy) : m_usualBar;
        if (m_bar is null || m_bar.m_FullHealthColor == full)
            return;
        (m_bar.m_FullHealthColor, m_bar.m_ZeroHealthColor) = (full, zero);
        m_bar.SetHealthUI();
    }

    private bool IsEnemy()
    {
        if (m_player.IsLocalPlayer)
            return false;
        var own = GameManager.OwnTank;
        return own is null || GameManager.AreOpponents(own.m_Instance, Object.Parent!);
    }
}
