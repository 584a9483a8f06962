using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Hud;

/// <summary>Belongs to a ring on the ground that the player has to find, so that plates over it become transparent.</summary>
public sealed class LeadingSign : Component
{
    private readonly ScreenPlace m_place = new(OverBattle.Ring);

    /// <summary>The radius of the ring in metres.</summary>
    public float m_Radius { get; set; }

    protected override void OnLateFrame()
    {
        if (GameLoop.IsWatched && Camera.Main is { } camera)
            m_place.Take(SeenUnits.AreaOf(Position, m_Radius, camera));
    }

    protected override void OnDisabled() => m_place.Leave();
}
