using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>A part of the screen that a step leaves open.</summary>
/// <param name="Region">What lies there.</param>
/// <param name="m_padding">Pixels around it.</param>
public sealed record RegionItem(UiRect Region, float m_padding = 0)
{
    /// <summary>Whether a frame draws the eye there.</summary>
    public bool m_isFramed { get; init; }
}
