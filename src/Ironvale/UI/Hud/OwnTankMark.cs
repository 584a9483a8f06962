using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows players which tank is theirs, as long as it lives: by a mark on the ground below and a line around it, which is also
/// seen through houses.
/// </summary>
public sealed class OwnTankMark : Component
{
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
        m_mark.Enabled = m_player.IsLocalPlayer && !m_health.IsDeath();
        m_outline.Enabled = m_mark.Enabled || Highlight is not null;
        m_outline.Colour = Highlight ?? Color.White;
        // Darker than the tank, so that one sees that it is hidden.
        m_outline.Shade = Color.Lerp(Coat, Color.Black, 0.55f);
    }
}
