using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>
/// The badge of a rank in <see cref="UILayoutGridUpgrade"/>, the panel for buying items. The items
/// that need the rank stand below it.
/// </summary>
public sealed class UICelHeadUpgInventory : Component
{
    public Image m_img { get; set; } = null!;

    public Image img => m_img;

    /// <param name="patent">The rank, from 1 on.</param>
    /// <param name="grey">The material for ranks that the player hasn't reached.</param>
    /// <param name="plain">The material for the other ranks.</param>
    public void AssingItem(int patent, Material grey, Material plain)
    {
        m_img.Texture = UpgradeLibrary.patents[patent - 1];
        m_img.Material = PlayerDataManager.Instance is { } player && player.Level < patent ? grey : plain;
    }
}
