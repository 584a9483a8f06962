namespace Ironvale.Profile;

/// <summary>How far a player has come with an achievement.</summary>
public sealed partial class GameAchievement : GameAchievementBase
{
    /// <summary>Whether the online-games service knows as much.</summary>
    public bool Reported { get; set; }

    public int CurrentSteps { get; set; }

    public bool IsUnlocked { get; set; }

    internal GameAchievement Copy() => (GameAchievement)MemberwiseClone();
}
