using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>
/// Tells which levels of the campaign the player has won and which can be played. Winning a level unlocks the next one.
/// </summary>
public static class CampaignProgress
{
    /// <summary>Despite its name, returns whether the player has ever won the level.</summary>
    public static bool IsLevelUnlocked(string levelName) =>
        PlayerDataManager.Instance?.GetLevelData(levelName).objectivesAchieved is [true, ..];

    /// <summary>The first level that isn't won yet, or else the last one.</summary>
    public static SceneItemDetail? NextMap()
    {
        var maps = GameSettings.Instance?.singlePlayerMapList.itemList ?? [];
        return maps.Find(static map => map.enabled && !IsLevelUnlocked(map.itemId)) ?? maps.FindLast(static map => map.enabled);
    }

    /// <summary>
    /// Whether the player can play the level: it is won or is the next one, or the remote settings open all levels.
    /// </summary>
    public static bool IsOpen(string levelName) =>
        KvRemoteSettings.SinglePlayerFree || IsLevelUnlocked(levelName) || NextMap()?.itemId == levelName;
}
