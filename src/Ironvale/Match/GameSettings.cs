using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>
/// What is about to be played, or is being played, and what there is to choose from. Menus and online play set a match up
/// before its scene loads; each set-up replaces the one before.
/// </summary>
public sealed partial class GameSettings : PersistentSingleton<GameSettings>
{
    private SceneItemDetail? m_selectedMap;

    /// <summary>Raised whenever a match is set up, with its map.</summary>
    public event Action<SceneItemDetail?>? mapChanged;

    /// <summary>Raised whenever a match is set up, with its mode.</summary>
    public event Action<ModeDetails?>? modeChanged;

    /// <summary>The first one stands for any of the others.</summary>
    public SceneScripObjectList multiPlayerMapList { get; set; } = new([]);

    /// <summary>In the order of the campaign.</summary>
    public SceneScripObjectList singlePlayerMapList { get; set; } = new([]);

    public ModeList modeList { get; set; } = new([]);

    public BonusList bonusList { get; set; } = new([]);

    /// <summary>Which boxes players earn, and what lies in them.</summary>
    public DailyRewards dailyRewards { get; set; } = DailyRewards.None;

    public NetworkGameType gameType { get; private set; }

    /// <summary>Null before one was chosen.</summary>
    [NotAuthored]
    public SceneItemDetail? map
    {
        get => m_selectedMap;
        set
        {
            m_selectedMap = value;
            mapChanged?.Invoke(value);
        }
    }

    public ModeDetails? mode { get; private set; }

    /// <summary>How the match is won, in a few words.</summary>
    public string goal => (isSinglePlayer ? map?.goal : mode?.Description) ?? "";

    /// <summary>-1 for the rules of a single map.</summary>
    public int modeIndex { get; private set; } = -1;

    /// <summary>Where the map stands in the campaign; -1 for one that wasn't chosen there.</summary>
    public int mapIndex { get; private set; } = -1;

    public MatchGame currentMatchGame { get; private set; } = MatchGame.Create();

    /// <summary>
    /// Whether the match is played with others on a game server, which may be this very device. Else it has its own, closed one.
    /// </summary>
    public bool isOnline { get; set; }

    public bool isSinglePlayer => gameType == NetworkGameType.Singleplayer;

    public bool isMultiplayer => gameType is NetworkGameType.Matchmaking or NetworkGameType.Direct;

    public static BonusList? GetBonusList() => Instance?.bonusList;

    /// <summary>Sets up a multiplayer match; its map may be unknown here.</summary>
    public void SetupMultiPlayer(string scene, MatchGame match)
    {
        currentMatchGame = match;
        gameType = NetworkGameType.Matchmaking;
        mapIndex = -1;
        map = multiPlayerMapList.FindByScene(scene);
        SetModeIndex(match.ModeIndex);
    }

    public void SetupSinglePlayer(int index, ModeDetails mode)
    {
        SetupSinglePlayer(singlePlayerMapList[index], mode);
        mapIndex = index;
    }

    public void SetupSinglePlayer(SceneItemDetail map, ModeDetails mode) =>
        SetupAlone(NetworkGameType.Singleplayer, map, mode);

    public void SetupTutorial(SceneItemDetail map, ModeDetails mode) => SetupAlone(NetworkGameType.Tutorial, map, mode);

    public void SetModeIndex(int index) => SetMode(modeList[index], index);

    /// <summary>Replaces the match's description and nothing else.</summary>
    public void updateMathGame(MatchGame match) => currentMatchGame = match;

    public void setMatchID(Guid id) => currentMatchGame = currentMatchGame with { MatchID = id };

    public void updateCurrentSize(int players) => currentMatchGame = currentMatchGame with { CurrentSize = players };

    /// <summary>The scene of one of the maps that are offered, whatever the player has chosen.</summary>
    public string GetRandomMultiplayerScene()
    {
        var offered = multiPlayerMapList.itemList.FindAll(static map => map.enabled);
        if (offered.Count < 2)
            throw new InvalidOperationException("There is no multiplayer map to choose from: enable one.");
        // The first one is the choice of a random map itself.
        return offered[RandomSource.Shared.Whole(1, offered.Count)].sceneName;
    }

    private void SetupAlone(NetworkGameType type, SceneItemDetail chosen, ModeDetails rules)
    {
        gameType = type;
        mapIndex = -1;
        map = chosen;
        SetMode(rules, -1);
    }

    private void SetMode(ModeDetails chosen, int index)
    {
        mode = chosen;
        modeIndex = index;
        modeChanged?.Invoke(chosen);
    }
}
