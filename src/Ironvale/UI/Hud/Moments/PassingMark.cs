using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Hud;

/// <summary>A line on the ground around its object that changes its size and fades out. Then the object is destroyed.</summary>
public sealed class PassingMark : Component
{
    private double m_since;

    public Line m_Line { get; set; } = null!;

    /// <summary>The length of the arc in degrees. Its middle is in the object's forward direction.</summary>
    public float m_Degrees { get; set; } = 360;

    /// <summary>The radius at the beginning, in metres.</summary>
    public float m_From { get; set; }

    public float m_To { get; set; }

    public float m_Seconds { get; set; } = 0.8f;

    protected override void OnEnabled() => m_since = Clock.GameTime;

    protected override void OnLateFrame()
    {
        var share = (float)(Clock.GameTime - m_since) / m_Seconds;
        if (share >= 1)
        {
            Object.Destroy();
            return;
        }
        var eased = 1 - (1 - share) * (1 - share);
        m_Line.Bend(m_From + (m_To - m_From) * eased, -m_Degrees / 2, m_Degrees / 2);
        m_Line.Colour = m_Line.Colour.WithAlpha(1 - share * share);
    }
}
