namespace Ironvale.Garage.Rewards;

/// <summary>Offers coins for a video.</summary>
public sealed class UIAdOffer : Component;
