using Ironvale.Engine.UI;

namespace Ironvale.Garage.Upgrades;

/// <summary>
/// One value of a vehicle or of equipment: what it is, how much, and a bar that compares it with the best there is.
/// </summary>
public sealed class UIStatLine : Component
{
    public Label m_icon { get; set; } = null!;

    public Label m_name { get; set; } = null!;

    public Label m_value { get; set; } = null!;

    /// <summary>What a purchase adds; empty for nothing.</summary>
    public Label m_gain { get; set; } = null!;

    /// <summary>From 0 to 1.</summary>
    public Slider m_bar { get; set; } = null!;

    /// <summary>The same with what a purchase adds, behind it.</summary>
    public Slider m_gainBar { get; set; } = null!;

    /// <param name="value">With its unit.</param>
    /// <param name="colour">Of the value.</param>
    /// <param name="share">Of the best there is, from 0 to 1.</param>
    public void Show(Phrase value, Color colour, float share) => Show(value, colour, share, share, "");

    /// <param name="gainedShare">The share after a purchase.</param>
    /// <param name="gain">What it adds.</param>
    /// <inheritdoc cref="Show(Phrase, Color, float)"/>
    public void Show(Phrase value, Color colour, float share, float gainedShare, Phrase gain)
    {
        m_value.Phrase = value;
        m_value.Color = colour;
        m_gain.Phrase = gain;
        m_bar.Value = BarOf(share);
        m_gainBar.Value = gainedShare > share ? BarOf(gainedShare) : 0;
    }

    // Machine guns fire so much faster than guns that their share alone would flatten everybody else's.
    private static float BarOf(float share) => share > 0 ? MathF.Sqrt(MathF.Min(share, 1)) : 0;
}
