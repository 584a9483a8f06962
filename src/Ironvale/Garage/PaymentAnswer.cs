namespace Ironvale.Garage;

/// <summary>What whoever asked for a payment hears. They save what they give for it.</summary>
/// <param name="isPaid">Whether it was paid.</param>
/// <param name="productId">What for.</param>
/// <param name="withCoins">Whether in coins.</param>
/// <param name="transaction">The payment's id in the ledger.</param>
public delegate void PaymentAnswer(bool isPaid, string productId, bool withCoins, string transaction);
