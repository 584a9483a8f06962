namespace Ironvale.Profile;

/// <summary>A player's progress with one achievement.</summary>
public sealed partial class GameAchievement : GameAchievementBase
{
    /// <summary>Whether the online-games service, which isn't the game's own server, has received the present progress.</summary>
    public bool Reported { get; set; }

    public int CurrentSteps { get; set; }

    public bool IsUnlocked { get; set; }

    internal GameAchievement Copy() => (GameAchievement)MemberwiseClone();
}
