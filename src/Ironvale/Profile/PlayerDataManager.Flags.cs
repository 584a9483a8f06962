using Ironvale.Services;

namespace Ironvale.Profile;

// Small facts that panels and levels remember about the current player.
public sealed partial class PlayerDataManager
{
    private const int k_DaysToFirstRate = 3;

    /// <summary>The rank, from 1 on.</summary>
    public int Level => Current.Level;

    public string PlayerName { get => Current.playerName; set => Current.playerName = value; }

    /// <summary>Whether the player still has to see the tutorial. Until it is done, nothing is saved to the cloud.</summary>
    public bool ShowInitialTutorial { get => Current.ShowInitialTutorial; set => Current.ShowInitialTutorial = value; }

    /// <summary>Whether the player has agreed or refused to rate the game.</summary>
    public bool IsMsgRateShow { get => Current.IsMsgRateShow; set => Current.IsMsgRateShow = value; }

    /// <summary>
    /// The local time from which the player may be asked to rate the game. The first reading sets it to three days from now.
    /// </summary>
    public DateTime DateNextRate
    {
        get
        {
            if (Current.DateNextRate == 0)
                DateNextRate = Clock.UtcNow.ToLocalTime().AddDays(k_DaysToFirstRate);
            return DateTime.FromFileTime(Current.DateNextRate);
        }
        set => Current.DateNextRate = value.ToFileTime();
    }

    public void SetMapUnlocked(string pMapId, bool pUnlock)
    {
        if (!pUnlock)
            Current.unlockedMultiplayerMaps.Remove(pMapId);
        else if (!IsMapUnlocked(pMapId))
            Current.unlockedMultiplayerMaps.Add(pMapId);
        SaveDataAsync();
    }

    public bool IsMapUnlocked(string pMapId) => Current.unlockedMultiplayerMaps.Contains(pMapId);

    /// <summary>
    /// The player's progress on a map of the campaign. It isn't a copy, so changes to it are saved with the player's data the
    /// next time.
    /// </summary>
    public LevelData GetLevelData(string id) => Current.GetLevelData(id);

    public void markReadRss(RssReader.Item item)
    {
        if (isReadRss(item))
            return;
        Current.rssRead.Add(item.guid);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_RSS_READ_CHANGE);
        SaveDataAsync();
    }

    public bool isReadRss(RssReader.Item item) => Current.rssRead.Contains(item.guid);

    public List<RssReader.Item> getUnreadMsg(List<RssReader.Item> items) => items.FindAll(item => !isReadRss(item));

    public int countUnreadRss(List<RssReader.Item> items) => items.Count(item => !isReadRss(item));
}
