namespace Ironvale.Combat.Items;

/// <summary>Lets its object burst into coins when it dies. A player's tank pays them from what the player has collected.</summary>
public sealed partial class CoinsOnDead : Component
{
    /// <summary>The shower.</summary>
    public Template? m_PrefabEfect { get; set; }

    public int minCoins { get; set; } = 5;

    public int maxCoins { get; set; } = 10;
}
