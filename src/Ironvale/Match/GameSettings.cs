using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>
/// The match that is being played or prepared, and the maps and modes to choose from. Each set-up of a match replaces the last
/// one.
/// </summary>
public sealed partial class GameSettings : PersistentSingleton<GameSettings>
{
    private SceneItemDetail? m_selectedMap;

    /// <summary>Raised whenever <see cref="map"/> is set, with its new value.</summary>
    public event Action<SceneItemDetail?>? mapChanged;

    /// <summary>Raised whenever <see cref="mode"/> is set, with its new value.</summary>
    public event Action<ModeDetails?>? modeChanged;

    /// <summary>The multiplayer maps. The first entry stands for a random one of the others.</summary>
    public SceneScripObjectList multiPlayerMapList { get; set; } = new([]);

    /// <summary>The levels of the campaign, in their order.</summary>
    public SceneScripObjectList singlePlayerMapList { get; set; } = new([]);

    public ModeList modeList { get; set; } = new([]);

    public BonusList bonusList { get; set; } = new([]);

    /// <summary>The reward boxes that players earn, and their contents.</summary>
    public DailyRewards dailyRewards { get; set; } = DailyRewards.None;

    public NetworkGameType gameType { get; private set; }

    /// <summary>
    /// The selected map; null before one was chosen, and if this device doesn't know the scene of an online match.
    /// </summary>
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

    /// <summary>The goal of the match, in a few words.</summary>
    public string goal => (isSinglePlayer ? map?.goal : mode?.Description) ?? "";

    /// <summary>The index of the mode in <see cref="modeList"/>; -1 outside multiplayer matches.</summary>
    public int modeIndex { get; private set; } = -1;

    /// <summary>
    /// The index in <see cref="singlePlayerMapList"/> with which the match was set up; -1 if it was set up without one.
    /// </summary>
    public int mapIndex { get; private set; } = -1;

    public MatchGame currentMatchGame { get; private set; } = MatchGame.Create();

    /// <summary>The scene of the last multiplayer match, whatever levels were played since; null before the first.</summary>
    public string? lastBattleScene { get; private set; }

    /// <summary>
    /// Whether the match is played with others on a game server, which may run on this device. Otherwise this device has its own,
    /// closed server.
    /// </summary>
    public bool isOnline { get; set; }

    public bool isSinglePlayer => gameType == NetworkGameType.Singleplayer;

    public bool isMultiplayer => gameType is NetworkGameType.Matchmaking or NetworkGameType.Direct;

    public static BonusList? GetBonusList() => Instance?.bonusList;

    /// <summary>Sets up a multiplayer match. The map is null if this device doesn't know the scene.</summary>
    public void SetupMultiPlayer(string scene, MatchGame match)
    {
        currentMatchGame = match;
        gameType = NetworkGameType.Matchmaking;
        mapIndex = -1;
        map = multiPlayerMapList.FindByScene(scene);
        lastBattleScene = scene;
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

    /// <summary>Replaces the description of the match; map and mode stay as they are.</summary>
    public void updateMathGame(MatchGame match) => currentMatchGame = match;

    public void setMatchID(Guid id) => currentMatchGame = currentMatchGame with { MatchID = id };

    public void updateCurrentSize(int players) => currentMatchGame = currentMatchGame with { CurrentSize = players };

    /// <summary>
    /// Whether a multiplayer match can be played on this scene. Others name it, and not every scene is a map: some start servers or
    /// end the program.
    /// </summary>
    public bool HasBattlefield(string scene) => multiPlayerMapList.FindByScene(scene) is not null && Scenes.Exists(scene);

    /// <summary>Returns the scene of a random map among those that are offered.</summary>
    /// <param name="except">A scene that is chosen only if there is no other.</param>
    /// <param name="onOpenLand">Whether to leave out maps without open land, if there are others.</param>
    public string GetRandomMultiplayerScene(string? except = null, bool onOpenLand = false)
    {
        var offered = multiPlayerMapList.itemList.FindAll(static map => map.enabled);
        if (offered.Count < 2)
            throw new InvalidOperationException("There is no multiplayer map to choose from: enable one.");
        // The first entry stands for the random choice itself.
        offered.RemoveAt(0);
        if (onOpenLand && offered.Exists(static map => map.isOpen))
            offered.RemoveAll(static map => !map.isOpen);
        var others = offered.FindAll(map => map.sceneName != except);
        return RandomSource.Shared.Pick(others.Count > 0 ? others : offered).sceneName;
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
