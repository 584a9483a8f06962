using Ironvale.Engine.UI;

namespace Ironvale.Garage.Rewards;

/// <summary>A row with a user's picture and name.</summary>
public sealed class UIRowPerfilUser : Component
{
    public Image m_ImgUser { get; set; } = null!;

    public Label m_TextUser { get; set; } = null!;
}
