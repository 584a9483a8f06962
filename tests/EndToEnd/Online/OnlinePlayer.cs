using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.EndToEnd.Online;

/// <summary>
/// The real program without a window, whose player does what a test wants and tells in the log what he sees: in which scene he
/// is, how far the match has come, and which tanks there are, his own with a star.
/// </summary>
internal static class OnlinePlayer
{
    public const string Role = "-onlinePlayer";

    private const string Map = "LanternBay";

    public static int Run(string wish, string[] arguments)
    {
        Log.Written += (text, _, _) =>
        {
            if (text == $"SceneLoaded:{nameof(LobbyScene)}" && Scenes.FindFirst<Player>() is null)
                new SceneObject("Test player").Add<Player>().Wish = wish;
        };
        return (int)typeof(StartScene).Assembly.EntryPoint!.Invoke(null, [arguments])!;
    }

    private sealed class Player : Component
    {
        private string told = "";

        public string Wish { get; set; } = "";

        protected override void OnCreated() => Object.SurviveSceneLoads();

        protected override void OnFirstFrame() => StartRoutine(Act());

        protected override void OnFrame()
        {
            // Whoever does nothing for long is sent home.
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
                .Select(static tank => tank.GetName() + (tank.m_PlayerIdentity is { IsLocalPlayer: true } ? "*" : "")).Order();
            return $"{Scenes.ActiveName} {match?.state} {string.Join(',', tanks)}";
        }

        private IEnumerator<Wait?> Act()
        {
            while (!Svm.Connection.IsConnected || !Svm.Client.Auth.IsLoggedIn)
                yield return null;
            var manager = LobbyManager.Instance!;
            switch (Wish.Split(' '))
            {
                case ["quick", var size]:
                    manager.SetMyRoundProperts(LobbyManager.getDefaultPlayerProperts(), (status, _) => Log
                        .Info($"PLAYER profile {status}"));
                    manager.CreateGame(Map, 0, ushort.Parse(size), 0, "", 0, true, false, null);
                    break;
            }
        }
    }
}
