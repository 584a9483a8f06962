namespace Ironvale.Garage;

/// <summary>Called when the player has paid, before the payment is saved.</summary>
/// <param name="productId">The id of the product.</param>
/// <param name="transaction">The payment's id in the player's list of transactions.</param>
public delegate void PaymentAnswer(string productId, string transaction);
