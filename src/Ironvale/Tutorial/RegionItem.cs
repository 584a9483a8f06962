using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>A part of the screen that stays bright, because a step of the tutorial leaves it uncovered.</summary>
/// <param name="Region">The rectangle that stays uncovered.</param>
/// <param name="m_padding">The additional uncovered pixels around it.</param>
public sealed record RegionItem(UiRect Region, float m_padding = 0)
{
    /// <summary>Whether a frame is drawn around the region.</summary>
    public bool m_isFramed { get; init; }
}
