namespace Ironvale.Garage;

/// <summary>Called when the player has paid. The receiver must save the payment and what the player gets for it.</summary>
/// <param name="productId">The id of the product.</param>
/// <param name="transaction">The payment's id in the player's list of transactions.</param>
public delegate void PaymentAnswer(string productId, string transaction);
