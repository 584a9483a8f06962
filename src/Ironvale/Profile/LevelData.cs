namespace Ironvale.Profile;

/// <summary>A player's progress on one map of the campaign.</summary>
public sealed class LevelData(string id)
{
    public string id { get; init; } = id;

    /// <summary>
    /// Whether each objective of the map is achieved, in the map's order. The map counts as won once the first one is.
    /// </summary>
    public List<bool> objectivesAchieved { get; set; } = [];

    internal LevelData Copy() => new(id) { objectivesAchieved = [.. objectivesAchieved] };
}
