using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Marks the player's living tank with a sign on the ground and a white outline, so that it can be recognised whatever its colour
/// and the ground are. In levels and in the training, all other tanks are enemies and have a red outline. Tanks with an outline
/// are also visible through houses.
/// </summary>
public sealed class OwnTankMark : Component
{
    private static readonly Color s_enemy = Color.FromRgb(0xE0301E);

    private GroundMark m_mark = null!;
    private PlayerIdentity m_player = null!;
    private Health m_health = null!;
    private ModelOutline m_outline = null!;
    private LandVehicle m_vehicle = null!;

    /// <summary>
    /// The colour of an additional outline around another tank that matters now, such as the player's killer; null for none.
    /// </summary>
    [NotAuthored] public Color? Highlight { get; set; }

    /// <summary>The tank's colour. For a camouflage it is the mixture of its colours.</summary>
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
        // The part behind a house is darker than the tank, so that the player sees that it is hidden.
        m_outline.Shade = Color.Lerp(Coat, Color.Black, 0.55f);
    }
}
