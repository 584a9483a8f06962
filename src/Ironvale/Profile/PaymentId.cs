using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>
/// The ids of payments in the ledger, the list of the player's payments. What a player can own only once has the same id on all
/// devices: if two of them buy it before they meet through the cloud, it is paid for once.
/// </summary>
public static class PaymentId
{
    /// <summary>The id of the payment for a vehicle, which a player can own only once.</summary>
    /// <remarks>It begins like the first purchases, those of the tutorial, because existing ledgers have these ids.</remarks>
    public static string Of(string vehicle) => $"{GameConsts.k_souceTutorial} - {vehicle}";

    /// <param name="item">The item to buy.</param>
    /// <param name="vehicle">The vehicle that an upgrade for vehicles is bought for.</param>
    public static string Of(IItemUpgrade item, string vehicle) => item switch
    {
        ConsumableItem => OfService(),
        { family: itemFamily.Vehicle } => Of($"{vehicle} - {item.itemName}"),
        _ => Of(item.itemName),
    };

    /// <summary>The id of a payment for something that can be bought again and again, such as a repair.</summary>
    public static string OfService() => Guid.NewGuid().ToString();
}
