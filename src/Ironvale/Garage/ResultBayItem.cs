namespace Ironvale.Garage;

/// <summary>What the program hears when something was paid for.</summary>
/// <param name="sucess">Whether it was paid.</param>
/// <param name="productID">What for.</param>
/// <param name="withCoins">Whether in coins.</param>
/// <param name="transID">The payment's id in the ledger.</param>
public sealed record ResultBayItem(bool sucess, string productID, bool withCoins, string transID);
