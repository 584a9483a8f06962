using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>An equipped item or an active booster.</summary>
public sealed record SlotItem
{
    /// <summary>
    /// The name of the item or booster. Empty if <see cref="PlayerDataManager.GetBufferInUse"/> has found no active booster.
    /// </summary>
    public string ID { get; init; } = "";

    public itemFamily family { get; init; }

    /// <summary>The minutes for which a booster still works.</summary>
    public float timeLeft { get; init; }

    public TimeSpan GetTimeLeft() => TimeSpan.FromMinutes(timeLeft);
}
