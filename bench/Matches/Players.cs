namespace Ironvale.Bench.Matches;

/// <summary>Those who play for the measurements.</summary>
internal static class Players
{
    /// <summary>Their names, from the worst to the best.</summary>
    public static readonly string[] All = ["clumsy", "middling", "good"];

    public static PadPlayer Make(string name, int seed) => name switch
    {
        "clumsy" => new Newcomer(seed),
        "middling" => new ScriptedPlayer(seed, error: 12, reactionTime: 1, coinDistance: 8),
        "good" => new ScriptedPlayer(seed, error: 5, reactionTime: 0.35f, coinDistance: 18),
        _ => throw new ArgumentException($"There is no player \"{name}\". There are: {string.Join(", ", All)}."),
    };
}
