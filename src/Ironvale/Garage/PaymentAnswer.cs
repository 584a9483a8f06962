namespace Ironvale.Garage;

/// <summary>Receives the result of a payment. The receiver saves what the player gets for it.</summary>
/// <param name="isPaid">Whether the player has paid.</param>
/// <param name="productId">The id of the product.</param>
/// <param name="withCoins">Whether the price was paid in coins.</param>
/// <param name="transaction">The payment's id in the ledger.</param>
public delegate void PaymentAnswer(bool isPaid, string productId, bool withCoins, string transaction);
