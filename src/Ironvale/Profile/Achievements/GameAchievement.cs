namespace Ironvale.Profile;

/// <summary>A player's progress with one achievement.</summary>
public sealed class GameAchievement : GameAchievementBase
{
    /// <summary>A saved name that nothing uses.</summary>
    public bool Reported { get; set; }

    public int CurrentSteps { get; set; }

    public bool IsUnlocked { get; set; }

    /// <summary>Whether this is more progress than the other.</summary>
    internal bool IsAheadOf(GameAchievement other) =>
        (IsUnlocked, CurrentSteps).CompareTo((other.IsUnlocked, other.CurrentSteps)) > 0;

    internal GameAchievement Copy() => (GameAchievement)MemberwiseClone();
}
