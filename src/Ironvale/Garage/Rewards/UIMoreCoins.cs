namespace Ironvale.Garage.Rewards;

/// <summary>Says where coins come from, when there are too few of them.</summary>
public sealed class UIMoreCoins : Component
{
    /// <summary>What the player wanted to buy.</summary>
    [NotAuthored] public string productID { get; set; } = "";
}
