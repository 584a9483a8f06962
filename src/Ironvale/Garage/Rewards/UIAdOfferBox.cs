namespace Ironvale.Garage.Rewards;

/// <summary>Offers a box for a video.</summary>
public sealed class UIAdOfferBox : Component
{
    /// <summary>Runs when the video was watched to its end.</summary>
    [NotAuthored] public Action? onSucesssAdResult { get; set; }
}
