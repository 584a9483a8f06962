using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows which tank is the player's, as long as it lives, whatever its colour, its wear and the ground: it stands on a mark and has
/// a white line around it. In levels and in the training all others are enemies and have a red one. A tank with a line is also seen
/// through houses.
/// </summary>
public sealed class OwnTankMark : Component
{
    private static readonly Color s_enemy = Color.FromRgb(0xE0301E);

    private GroundMark m_mark = null!;
    private PlayerIdentity m_player = null!;
    private Health m_health = null!;
    private ModelOutline m_outline = null!;
    private LandVehicle m_vehicle = null!;

    /// <summary>A line in this colour around a tank that isn't the player's, because it matters now.</summary>
    [NotAuthored] public Color? Highlight { get; set; }

    /// <summary>Camouflage shows as one colour from all of its own.</summary>
    private Color Coat => m_vehicle.render?.Object.Get<ApplyDecal>()?.skinComo is { camoIndex: > 0 } paint
        ? paint.Mixed
        : m_player.Paint;

    protected override void OnCreated()
    {
        m_mark = Object.Require<GroundMark>();
        m_player = Object.Parent!.Require<PlayerIdentity>();
        m_health = Object.Parent.Require<Health>();
        m_outline = Object.Parent.Require<ModelOutline>();
        m_vehicle = Object.Parent.Require<LandVehicle>();
    }

    protected override void OnLateFrame()
    {
        var lives = !m_health.IsDeath();
        var isEnemy = !m_player.IsLocalPlayer && GameSettings.Instance is { isMultiplayer: false };
        m_mark.Enabled = m_player.IsLocalPlayer && lives;
        m_outline.Enabled = (lives && (m_player.IsLocalPlayer || isEnemy)) || Highlight is not null;
        m_outline.Colour = Highlight ?? (isEnemy ? s_enemy : Color.White);
        // Darker than the tank, so that one sees that it is hidden.
        m_outline.Shade = Color.Lerp(Coat, Color.Black, 0.55f);
    }
}
