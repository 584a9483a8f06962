namespace Ironvale.Profile;

/// <summary>What a player has reached on a map of the campaign.</summary>
public sealed class LevelData(string id)
{
    public string id { get; init; } = id;

    /// <summary>One for each objective of the map, in its order; the first is the one that wins it.</summary>
    public List<bool> objectivesAchieved { get; set; } = [];

    internal LevelData Copy() => new(id) { objectivesAchieved = [.. objectivesAchieved] };
}
