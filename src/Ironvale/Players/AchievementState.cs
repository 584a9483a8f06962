using System.Text.Json.Serialization;

namespace Ironvale.Players;

/// <param name="Percent">The progress from 0 to 100.</param>
public sealed record AchievementState(string Id, double Percent)
{
    [JsonIgnore]
    public bool IsCompleted => Percent >= 100;
}
