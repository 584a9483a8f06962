using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.GamesRooms;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// Joins or creates the game that the player has chosen.
public sealed partial class UIPlayNetworkNewRoom
{
    private const float k_discoverySeconds = 0.2f;

    private readonly List<MatchGame> m_matches = [];

    private IEnumerator<Wait?> LookForGames()
    {
        yield return Wait.Seconds(k_discoverySeconds);
        if (LobbyManager.Instance is not { } lobby)
            yield break;
        lobby.StartDiscoveryCliente();
        lobby.OnDiscoveryChange -= OnMatchList;
        lobby.OnDiscoveryChange += OnMatchList;
        while (true)
        {
            lobby.ListMatches(OnMatchList);
            yield return Wait.Seconds(GameConsts.k_autoRefreshTime);
        }
    }

    private void OnMatchList(List<MatchGame> games)
    {
        if (Object.ActiveInTree)
            m_matches.Merge(games);
    }

    private void OnClickStart()
    {
        m_UIViewGameMods.RememberMode();
        var toWait = GameConsts.k_minWaintTime - (Clock.GameTime - m_timeOpen);
        if (s_OnlyHostGame)
        {
            StartNewGame();
        }
        else if (toWait < 0)
        {
            JointOrCreateGame();
        }
        else
        {
            WindowsManager.Instance!.ShowWait();
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(toWait), () =>
            {
                WindowsManager.Instance!.CloseWait();
                JointOrCreateGame();
            }));
        }
    }

    private void OnClickInite()
    {
        var mode = (uint)m_UIViewGameMods.GetModeIndex();
        var friends = MostPlayers - 1;
        SocialManager.RunSigned(() => GPlayMultiplayer.CreateWithInvitationScreen(mode, friends));
    }

    private void JointOrCreateGame()
    {
        var index = m_matches.FindIndex(WishedGame());
        if (index >= 0)
            LobbyManager.Instance!.Join(m_matches[index], null);
        else
            StartNewGame();
    }

    /// <summary>Returns a test whether a game fits the player's present choices.</summary>
    private Predicate<MatchGame> WishedGame()
    {
        var mode = m_UIViewGameMods.GetModeIndex();
        var rank = LowestRank;
        var players = MostPlayers;
        var isOnline = s_InternetGame;
        return game => !game.HasEnded && (game.Intranet || isOnline) && game.Patent >= rank && game.ModeIndex == mode
            && game.CurrentSize < game.MaxSize && game.MaxSize <= players;
    }

    private void StartNewGame()
    {
        if (!s_InternetGame || NetworkUtil.hasConnection())
            CreateGame();
        else
            WindowsManager.Instance!.ShowGenericQuestion(
                Strings.CheckInternetDisponibility, Strings.Yes, CreateGame, Strings.Cancel, null);
    }

    private void CreateGame()
    {
        var isLocal = !s_InternetGame || !NetworkUtil.hasConnection();
        var scene = GameSettings.Instance!.multiPlayerMapList[0].sceneName;
        var mode = m_UIViewGameMods.GetModeIndex();
        if (s_OnlyHostGame || isLocal)
        {
            LobbyManager.Instance!.CreateGame(
                scene, mode, isLocal, m_in_room.Text, (ushort)MostPlayers, "", LowestRank,
                addCurrentWindowToHistory: false, null);
            if (!s_OnlyHostGame)
                LobbyManager.Instance.PreferOthers(WishedGame());
        }
        else
        {
            LobbyManager.Instance!.CreateGame(scene, mode, (ushort)MostPlayers, showConnectionPanel: true);
        }
    }
}
