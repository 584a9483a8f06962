namespace Ironvale.Players;

/// <summary>
/// The service that keeps the players' accounts, achievements, scores, saved games and profiles. It runs on the master server for
/// all players, and on a device that knows no master server for that device. The requests in the folder beside this one contain
/// the rules about who may do what.
/// </summary>
internal sealed class PlayersService(PlayersFile file) : IDisposable
{
    public PlayersFile File => file;

    /// <summary>The limits for players anywhere; null on a player's own device, where passwords aren't needed either.</summary>
    public PublicRules? Rules { get; init; }

    public void Dispose() => file.Dispose();
}
