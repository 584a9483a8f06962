/*
 * Turns the player's choices into a match. The start button reaches JointOrCreateGame, at once or
 * after a wait, and a listed game that passes WishedGame is joined first. If none is joined, or
 * s_OnlyHostGame is set, StartNewGame leads to CreateGame, which picks one of two LobbyManager
 * calls.
 */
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
    private readonly OpenGames m_games = new(asksMaster: true);

    private void OnClickStart()
    {
        m_UIViewGameMods.RememberMode();
        // What is left of the minimum time since m_timeOpen: if the minimum were 3 and 1 second
        // had passed, 2 would remain. Exactly 0 still takes the waiting branch.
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
        // The player takes one place, so a limit of 4 leaves 3 friends.
        var friends = MostPlayers - 1;
        SocialManager.RunSigned(() => GPlayMultiplayer.CreateWithInvitationScreen(mode, friends));
    }

    private void JointOrCreateGame()
    {
        if (!m_games.Join(WishedGame()))
            StartNewGame();
    }

    /// <summary>Returns a test whether a game fits the player's present choices.</summary>
    private Predicate<MatchGame> WishedGame()
    {
        // The choices are copied here, so later changes on the panel don't alter a test already
        // handed out.
        var mode = m_UIViewGameMods.GetModeIndex();
        var rank = LowestRank;
        var players = MostPlayers;
        var isOnline = s_InternetGame;
        return game => (game.Intranet || isOnline) && game.Patent >= rank && game.ModeIndex == mode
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
        // Checked again, because the player may answer Yes while still offline. An internet game
        // then becomes a local one.
        var isLocal = !s_InternetGame || !NetworkUtil.hasConnection();
        var scene = GameSettings.Instance!.multiPlayerMapList[0].sceneName;
        var mode = m_UIViewGameMods.GetModeIndex();
        if (s_OnlyHostGame || isLocal)
        {
            LobbyManager.Instance!.CreateGame(
                scene, mode, isLocal, m_in_room.Text, (ushort)MostPlayers, "", LowestRank,
                addCurrentWindowToHistory: false, null);
            // A player who only hosts must keep the new game, so no other is preferred.
            if (!s_OnlyHostGame)
                LobbyManager.Instance.PreferOthers(WishedGame());
        }
        else
        {
            LobbyManager.Instance!.CreateGame(scene, mode, (ushort)MostPlayers, showConnectionPanel: true);
        }
    }
}
