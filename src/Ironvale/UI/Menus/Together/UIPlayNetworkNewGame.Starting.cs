using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online.GamesRooms;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// Starts a match. If there is a fitting game on the local network, the player joins it. Otherwise the master server looks for a
// match over the internet, or, without a connection, this device creates one.
public sealed partial class UIPlayNetworkNewGame
{
    private const int k_mostFriends = 8;

    /// <summary>The number that distinguishes this player from others on the same device.</summary>
    public short m_PlayerControllerId { get; set; }

    /// <summary>The properties of this device's player that other players and the server receive.</summary>
    public Dictionary<string, string> getProperts()
    {
        var chance = RandomSource.Shared;
        return (PlayerCard.OfThisDevice() with
        {
            Vehicle = m_VehicleData,
            Colour = new Color(chance.Between(0, 1f), chance.Between(0, 1f), chance.Between(0, 1f)),
            Controller = m_PlayerControllerId,
        }).ToTable();
    }

    private void OnClickStart()
    {
        m_UIViewGameMods.RememberMode();
        var toWait = GameConsts.k_minWaintTime - (Clock.GameTime - m_timeOpen);
        if (toWait < 0)
        {
            checkDurability();
            return;
        }
        WindowsManager.Instance!.ShowWait();
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(toWait), () =>
        {
            WindowsManager.Instance!.CloseWait();
            checkDurability();
        }));
    }

    private void OnClickBots()
    {
        m_UIViewGameMods.RememberMode();
        Player.SelectedTank = m_VehicleData.vehicleID;
        PlayAgainstBots();
    }

    private void OnClickInite()
    {
        var mode = (uint)m_UIViewGameMods.GetModeIndex();
        SocialManager.RunSigned(() => GPlayMultiplayer.CreateWithInvitationScreen(mode, k_mostFriends));
    }

    private void checkDurability()
    {
        if (!m_repairs.IsTooWorn)
        {
            JointOrCreateGame();
            return;
        }
        WindowsManager.Instance!.ShowRepairConfir(
            m_VehicleData.vehicleID, showVideo: false, showChonseVehicle: false, hideCurrentPanel: false, PlayRepaired,
            backAction: null);

        void PlayRepaired(string vehicleId)
        {
            if (!m_repairs.IsTooWorn)
                JointOrCreateGame();
        }
    }

    private void JointOrCreateGame()
    {
        // The lobby uses the selected vehicle.
        Player.SelectedTank = m_VehicleData.vehicleID;
        if (m_games.Join(WishedGame()))
            return;
        if (NetworkUtil.hasConnection())
            CreateGame();
        else
            WindowsManager.Instance!.ShowGenericQuestion(
                Strings.CheckInternetDisponibility, Strings.Yes, CreateGame, Strings.Cancel, null);
    }

    /// <summary>
    /// Returns a test whether a game on the local network has the chosen mode, a free place, and no more places than allowed.
    /// </summary>
    private Predicate<MatchGame> WishedGame()
    {
        var mode = m_UIViewGameMods.GetModeIndex();
        return game => game.ModeIndex == mode && game.CurrentSize < game.MaxSize && game.MaxSize <= GameConsts.k_MaxPlayes;
    }

    private void CreateGame()
    {
        var scene = GameSettings.Instance!.multiPlayerMapList[0].sceneName;
        var mode = m_UIViewGameMods.GetModeIndex();
        var isOnline = NetworkUtil.hasConnection();
        onMatchmakerCreateGeme(isOnline);
        if (!isOnline)
        {
            m_lobbyManager!.CreateGame(
                scene, mode, intranet: true, "", GameConsts.k_MaxPlayes, "", patent: 1, addCurrentWindowToHistory: true,
                enableCreateMatch);
            m_lobbyManager.PreferOthers(WishedGame());
        }
        else if (!m_lobbyManager!.CreateGame(
            scene, mode, GameConsts.k_MaxPlayes, showConnectionPanel: false, getProperts()))
        {
            enableCreateMatch();
        }
    }

    /// <summary>Tells the player why there is no match with others, and offers one against bots in the same mode.</summary>
    private static void OfferBots(string reason, string refusal) => WindowsManager.Instance!.ShowGenericQuestion(
        reason, Strings.GetValue("PlayNetworkNewGame.Bots"), PlayAgainstBots, refusal, null);

    private static void PlayAgainstBots()
    {
        // Going back cancels a search.
        WindowsManager.Instance!.BackToMainPanel();
        WindowsManager.Instance.mainPainel!.Object.Require<UIMainPanel>().Play();
    }
}
