using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>An item that is equipped, or a booster that is active.</summary>
public sealed record SlotItem
{
    /// <summary>The item's name; empty when there is none.</summary>
    public string ID { get; init; } = "";

    public itemFamily family { get; init; }

    /// <summary>Minutes for which a booster still works.</summary>
    public float timeLeft { get; init; }

    public TimeSpan GetTimeLeft() => TimeSpan.FromMinutes(timeLeft);
}
