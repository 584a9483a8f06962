using System.Globalization;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Match.Rules;

namespace Ironvale.EndToEnd.Online;

/// <summary>
/// The real program with one change: some seconds after all expected players have come, its server lets one of them destroy
/// another, which wins the match. In the tests, spawners start it as the game server, and the players run it too.
/// </summary>
internal static class ShortMatches
{
    /// <summary>The environment variable with the seconds that a match goes on after all expected players have come.</summary>
    public const string SecondsVariable = "IRONVALE_TEST_MATCH";

    /// <summary>The environment variable with the number of expected players, including those who come late.</summary>
    public const string PlayersVariable = "IRONVALE_TEST_PLAYERS";

    private static int Players => int.Parse(Environment.GetEnvironmentVariable(PlayersVariable)!, CultureInfo.InvariantCulture);

    private static double Seconds =>
        double.Parse(Environment.GetEnvironmentVariable(SecondsVariable)!, CultureInfo.InvariantCulture);

    public static int Run(string[] arguments)
    {
        Scenes.Changed += static _ => new SceneObject("Referee").Add<Referee>();
        return (int)typeof(StartScene).Assembly.EntryPoint!.Invoke(null, [arguments])!;
    }

    private sealed class Referee : Component
    {
        protected override void OnFirstFrame() => StartRoutine(EndMatch());

        private static IEnumerator<Wait?> EndMatch()
        {
            yield return Wait.Until(static () => NetServer.IsActive && GameManager.Instance is { state: GameState.Playing });
            yield return Wait.Until(static () => GameManager.s_Tanks.Count(static tank => tank.isHumanPlayer) >= Players);
            yield return Wait.Seconds(Seconds);
            ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = 1;
            // The player to be destroyed may be dead or protected by a shield at that moment, so the server tries again.
            while (GameManager.Instance is { state: GameState.Playing })
            {
                var players = GameManager.s_Tanks.Where(static tank => tank.isHumanPlayer).ToList();
                players[0].m_Health!.TakeDamage(1e6f, players[^1].m_Instance, Weapon.TankMine);
                yield return Wait.Seconds(1);
            }
        }
    }
}
