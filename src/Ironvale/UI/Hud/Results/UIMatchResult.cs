using System.Globalization;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>The row of a player or a team in the results.</summary>
public sealed class UIMatchResult : Component
{
    public Label m_Position { get; set; } = null!;

    /// <summary>The trophy that is shown instead of the number 1.</summary>
    public Graphic m_Trophy { get; set; } = null!;

    public Graphic m_Colour { get; set; } = null!;

    public Label m_Name { get; set; } = null!;

    public Label m_Score { get; set; } = null!;

    /// <summary>The graphic that marks the row of this device's player, or of that player's team.</summary>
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
