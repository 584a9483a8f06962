using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>Stands over the items of one rank and shows its badge.</summary>
public sealed class UICelHeadUpgInventory : Component
{
    public Image m_img { get; set; } = null!;

    public Image img => m_img;

    /// <param name="patent">The rank, from 1 on.</param>
    /// <param name="grey">For ranks that the player hasn't reached.</param>
    /// <param name="plain">For the others.</param>
    public void AssingItem(int patent, Material grey, Material plain)
    {
        m_img.Texture = UpgradeLibrary.patents[patent - 1];
        m_img.Material = PlayerDataManager.Instance is { } player && player.Level < patent ? grey : plain;
    }
}
