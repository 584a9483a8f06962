namespace Ironvale.Bench.Matches;

/// <summary>The scripted players who play the measured matches.</summary>
internal static class PadPlayers
{
    /// <summary>The names of the players who fight, from the worst to the best.</summary>
    public static readonly string[] All = ["clumsy", "middling", "good"];

    /// <summary>The name of a player who does nothing at all, which shows whether a level can be won without playing.</summary>
    public const string Waiting = "waiting";

    /// <summary>The name of a player who drives about and never fires.</summary>
    public const string Driving = "driving";

    public static PadPlayer Make(string name, int seed) => name switch
    {
        Waiting => new WaitingPlayer(),
        Driving => new Newcomer(seed, fires: false),
        "clumsy" => new Newcomer(seed),
        "middling" => new ScriptedPlayer(seed, error: 12, reactionTime: 1, coinDistance: 8),
        "good" => new ScriptedPlayer(seed, error: 5, reactionTime: 0.35f, coinDistance: 18),
        _ => throw new ArgumentException($"There is no player \"{name}\". There are: {string.Join(", ", All)}."),
    };
}
