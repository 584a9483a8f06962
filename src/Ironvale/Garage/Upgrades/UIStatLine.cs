using Ironvale.Engine.UI;

namespace Ironvale.Garage.Upgrades;

/// <summary>
/// A line with one value of a vehicle or of equipment, and a bar that compares it with the highest possible value.
/// </summary>
public sealed class UIStatLine : Component
{
    public Label m_icon { get; set; } = null!;

    public Label m_name { get; set; } = null!;

    public Label m_value { get; set; } = null!;

    /// <summary>The increase by a purchase; empty for none.</summary>
    public Label m_gain { get; set; } = null!;

    /// <summary>The bar for the present value, from 0 to 1.</summary>
    public Slider m_bar { get; set; } = null!;

    /// <summary>The bar behind <see cref="m_bar"/>, for the value after a purchase.</summary>
    public Slider m_gainBar { get; set; } = null!;

    /// <param name="value">The value with its unit.</param>
    /// <param name="colour">The colour of the value.</param>
    /// <param name="share">The share of the highest possible value, from 0 to 1.</param>
    public void Show(Phrase value, Color colour, float share) => Show(value, colour, share, share, "");

    /// <param name="gainedShare">The share after a purchase.</param>
    /// <param name="gain">The increase by a purchase.</param>
    /// <inheritdoc cref="Show(Phrase, Color, float)"/>
    public void Show(Phrase value, Color colour, float share, float gainedShare, Phrase gain)
    {
        m_value.Phrase = value;
        m_value.Color = colour;
        m_gain.Phrase = gain;
        m_bar.Value = share;
        m_gainBar.Value = gainedShare > share ? gainedShare : 0;
    }
}
