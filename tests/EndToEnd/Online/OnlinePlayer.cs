using System.Globalization;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Discovery;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.EndToEnd.Online;

/// <summary>
/// The real program without a window. An automatic player follows the plan that a test gives it, for example "quick 2" for a
/// quick match of two players. The log tells the scene, the state of the match, and "Player" for each player's tank, with a star
/// for the program's own player.
/// </summary>
internal static class OnlinePlayer
{
    public const string Role = "-onlinePlayer";

    /// <summary>The environment variable with the port on which players of one local network announce their games.</summary>
    public const string HouseVariable = "IRONVALE_TEST_HOUSE";

    /// <summary>The environment variable with the path of a file. The players start their plans when this file appears.</summary>
    public const string StartVariable = "IRONVALE_TEST_START";

    /// <summary>The log's line when the player is ready to start the plan and waits for the other players.</summary>
    public const string IsReady = "PLAYER is ready";

    private const string Map = "LanternBay";

    private static Cable? cable;

    private static int HousePort => int.Parse(Environment.GetEnvironmentVariable(HouseVariable)!, CultureInfo.InvariantCulture);

    public static int Run(string wish, string[] arguments)
    {
        if (wish.Contains(" cut "))
            cable = new Cable(arguments);
        // This player takes longer to load the map than the 10 seconds for which its access to the game server is valid.
        if (wish.EndsWith(" slow"))
            Scenes.Changed += static scene => Thread.Sleep(scene == Map ? 13_000 : 0);
        Log.Written += (text, _, _) =>
        {
            if (text == $"SceneLoaded:{nameof(LobbyScene)}" && Scenes.FindFirst<Player>() is null)
                new SceneObject("Test player").Add<Player>().Wish = wish;
        };
        // If this player hosts the match, it must be as short as on the tests' game servers.
        return ShortMatches.Run(arguments);
    }

    private sealed class Player : Component
    {
        private string told = "";

        public string Wish { get; set; } = "";

        private static bool HasCompany => IsPlaying && GameManager.s_Tanks.Count(static tank => tank.isHumanPlayer) > 1;

        private static bool IsPlaying => GameManager.Instance is { state: GameState.Playing };

        protected override void OnCreated() => Object.SurviveSceneLoads();

        protected override void OnFirstFrame() => StartRoutine(Act());

        protected override void OnFrame()
        {
            // The match may remove an idle player, so this player keeps pressing a key.
            if (Clock.Frame % 60 == 0)
                InputFeed.Release(Key.Up);
            else if (Clock.Frame % 60 == 1)
                InputFeed.Press(Key.Up);
            var now = Describe();
            if (now == told)
                return;
            told = now;
            Log.Info("PLAYER " + now);
        }

        private static string Describe()
        {
            var match = GameManager.Instance;
            var tanks = GameManager.s_Tanks.Where(static tank => tank.isHumanPlayer)
                .Select(static tank => tank.m_PlayerIdentity is { IsLocalPlayer: true } ? "Player*" : "Player").Order();
            var isTold = WindowsManager.ExistToast(LobbyManager.WhyItEnded(isLost: true));
            var message = isTold ? "and reads that the server is gone" : "";
            var members = LobbyManager.Instance?.numPlayers;
            return $"{Scenes.ActiveName} {match?.state} {string.Join(',', tanks)} members {members} {message}";
        }

        /// <summary>Presses a button of the menus as soon as it appears.</summary>
        private static Wait Press(string name) => Wait.Until(() =>
        {
            var button = WindowsManager.Instance?.currentPanel?.Object.GetAllInTree<Button>().FirstOrDefault(button =>
                button.Name == name);
            button?.Clicked.Raise();
            return button is not null;
        });

        private static Wait SearchEnds()
        {
            var wasAway = false;
            return Wait.Until(() =>
            {
                var isAway = Scenes.ActiveName != nameof(LobbyScene);
                wasAway |= isAway;
                return HasCompany || (wasAway && !isAway) || WindowsManager.Instance!.m_infoPanel!.Object.Active;
            });
        }

        private IEnumerator<Wait?> Act()
        {
            var manager = LobbyManager.Instance!;
            // Tests at the same time on this machine use other ports, as if on other networks.
            manager.Object.Require<KVONetworkDiscovery>().broadcastPort = HousePort;
            var wish = Wish.Split(' ');
            if (wish[0] is not ("local" or "friends"))
                yield return Wait.Until(static () => Svm.Connection.IsConnected && Svm.Client.Auth.IsLoggedIn);
            Log.Info(IsReady);
            yield return Wait.Until(static () => File.Exists(Environment.GetEnvironmentVariable(StartVariable)));
            switch (wish)
            {
                case ["quick", var size, ..]:
                    // A quick match needs a player who has a vehicle.
                    StarterKit.GiveTo(PlayerDataManager.Instance!);
                    // On a busy machine a server may answer too late. The player then tries again.
                    do
                    {
                        manager.CreateGame(Map, 0, ushort.Parse(size), showConnectionPanel: false);
                        yield return Wait.Until(static () => Scenes.ActiveName == Map);
                        yield return Wait.Until(static () => IsPlaying || Scenes.ActiveName != Map);
                    }
                    while (!IsPlaying);
                    break;
                case ["online"]:
                    yield return Press("Online");
                    // The player tries again after a failed search, or one that was too late to meet another player.
                    while (!HasCompany)
                    {
                        yield return Press("Start");
                        yield return SearchEnds();
                        WindowsManager.Instance!.CloseMessage(false);
                    }
                    break;
                case ["friends"]:
                    // The usual way to play with friends on the local network.
                    yield return Press("Friends");
                    yield return Press("Start");
                    break;
                case ["friends", "other"]:
                    yield return Press("Friends");
                    yield return Press("NextMode");
                    yield return Wait.Seconds(1);
                    yield return Press("Start");
                    break;
                case ["friends", "list"]:
                    yield return Press("Friends");
                    yield return Press("More");
                    yield return Press("Join");
                    break;
                case [var place, "host", var name, ..]:
                    manager.CreateGame(Map, 0, place == "local", name, 4, "", 0, true, () =>
                        Log.Info("PLAYER cancelled"));
                    yield return Wait.Until(() => manager.numPlayers == 2);
                    yield return Wait.Seconds(1);
                    manager.SetUserReady(true);
                    break;
                case [var place, "join", var name, ..]:
                    if (place == "local")
                        manager.StartDiscoveryCliente();
                    MatchGame? found = null;
                    while (found is null)
                    {
                        manager.ListMatches(name, games => found ??= games.Count == 0 ? null : games[0]);
                        yield return Wait.Seconds(1);
                    }
                    manager.Join(found.Value, null);
                    yield return Wait.Until(() => manager.numPlayers > 1 || found.Value.tag == 1);
                    yield return Wait.Seconds(1);
                    manager.SetUserReady(true);
                    break;
            }
            if (cable is null)
                yield break;
            yield return Wait.Until(static () => IsPlaying);
            yield return Wait.Seconds(3);
            Log.Info("PLAYER is cut off");
            cable.Cut(true);
            // The player loses the tank only after some seconds of silence.
            yield return Wait.Until(() => !told.Contains('*'));
            yield return Wait.Seconds(double.Parse(wish[^1], CultureInfo.InvariantCulture));
            Log.Info("PLAYER can be reached");
            cable.Cut(false);
        }
    }
}
