namespace Ironvale.Garage;

/// <summary>The content of the event that reports a payment.</summary>
/// <param name="sucess">Whether the player has paid.</param>
/// <param name="productID">The id of the product.</param>
/// <param name="withCoins">Whether the price was paid in coins.</param>
/// <param name="transID">The payment's id in the player's list of transactions.</param>
public sealed record ResultBayItem(bool sucess, string productID, bool withCoins, string transID);
