using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>
/// Games that others describe: in lists, lobbies and rooms, on the local network, and for the start of a game server. Anybody can
/// write such a description, so each passes one test, <see cref="IsPlayable"/>. A game that fails it doesn't exist for the player.
/// </summary>
public partial record struct MatchGame
{
    // Players can write 24 characters. The id that a game for invited friends has as its name is longer.
    private const int k_longestText = 40;

    private const byte k_lastTag = 2;

    // A player's list of games is read every few seconds, and strangers can fill it with invalid descriptions.
    private static Allowance s_complaints = Begin();

    static MatchGame() => GameLoop.Resetting += static () => s_complaints = Begin();

    /// <summary>
    /// Whether there can be such a game, and this device has its map and mode. A master server has no maps and modes, and tests
    /// only the rest.
    /// </summary>
    public readonly bool IsPlayable => MaxSize > 0 && MaxSize <= GameConsts.k_MaxPlayes
        && CurrentSize >= 0 && CurrentSize <= GameConsts.k_MaxPlayes
        && Patent is >= 0 and <= byte.MaxValue
        && Port is >= 0 and <= ushort.MaxValue
        && tag <= k_lastTag
        && IsShortLine(Name) && IsShortLine(Scene)
        && (NetworkAddress.Length == 0 || NetworkUtil.isIP(NetworkAddress))
        && (GameSettings.Instance is not { } settings
            || (settings.multiPlayerMapList.FindByScene(Scene) is not null
                && ModeIndex >= 0 && ModeIndex < settings.modeList.Count));

    /// <summary>
    /// Returns the match that the properties of a lobby, a room or a game server's task describe. Returns null if they describe
    /// none that is playable.
    /// </summary>
    public static MatchGame? Find(Dictionary<string, string>? properties)
    {
        if (properties?.TryGetValue(GameConsts.k_matchGameProp, out var text) != true)
            return null;
        try
        {
            var match = DeserializeB64(text!);
            // The description is from the time when the game was wished for; the property has the present map.
            match.Scene = properties.GetValueOrDefault(SvmDictKeys.SceneName, match.Scene);
            return match.IsPlayable ? match : null;
        }
        catch (Exception e) when (e is FormatException or MalformedMessageException)
        {
            if (s_complaints.Take())
                Log.Warning($"A match's description can't be read: {e.Message}");
            return null;
        }
    }

    private static bool IsShortLine(string text) => text.Length <= k_longestText && !text.Any(char.IsControl);

    private static Allowance Begin() => new() { Most = 10, PerSecond = 0.01 };
}
