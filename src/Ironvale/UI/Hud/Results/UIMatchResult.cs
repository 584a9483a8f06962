using System.Globalization;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>A player's or a team's row among the results.</summary>
public sealed class UIMatchResult : Component
{
    public Label m_Position { get; set; } = null!;

    /// <summary>Stands in place of the first position.</summary>
    public Graphic m_Trophy { get; set; } = null!;

    public Graphic m_Colour { get; set; } = null!;

    public Label m_Name { get; set; } = null!;

    public Label m_Score { get; set; } = null!;

    /// <summary>Marks this device's player.</summary>
    public Graphic m_Own { get; set; } = null!;

    public void Show(int position, string name, Color colour, string score, bool isOwn)
    {
        m_Position.Text = position.ToString(CultureInfo.InvariantCulture);
        m_Name.Text = name;
        m_Score.Text = score;
        m_Trophy.Object.Active = position == 1;
        m_Position.Object.Active = position != 1;
        m_Colour.Color = colour;
        m_Own.Object.Active = isOwn;
    }
}
