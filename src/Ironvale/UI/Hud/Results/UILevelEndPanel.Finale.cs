using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.UI.Hud;

/// <summary>
/// Recognises the two ends of the campaign, which have texts and a larger celebration of their own: the first victory in the last
/// level, and the last star that was missing in any level.
/// </summary>
public sealed partial class UILevelEndPanel
{
    // The name of the texts for the end of the campaign. Empty after any other play.
    private string m_finale = "";

    private static IEnumerable<SceneItemDetail> Levels =>
        GameSettings.Instance?.singlePlayerMapList.itemList.Where(static level => level.enabled) ?? [];

    private string FindFinale(SceneItemDetail? map, int stars) =>
        m_showRewardsStage && stars > m_objectives.Count && Levels.All(level => level == map || HasAllStars(level)) ? "allStars"
        : IsFirstVictory && Levels.LastOrDefault() == map ? "finale"
        : "";

    private static bool HasAllStars(SceneItemDetail level) =>
        Player.GetLevelData(level.itemId).objectivesAchieved is { Count: > 0 } stars && !stars.Contains(false);

    /// <summary>Counts the stars of all levels. Those of a level that was never played aren't known.</summary>
    private int CountAllStars(SceneItemDetail? map) => m_objectives.Count
        + Levels.Where(level => level != map).Sum(static level => Player.GetLevelData(level.itemId).objectivesAchieved.Count);
}
