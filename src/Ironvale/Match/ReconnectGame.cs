namespace Ironvale.Match;

/// <summary>
/// The payload of the event "EVT.GAME_RECONNECT": the client starts trying to return to a match, or has failed and given up.
/// Without either flag it is connected to the match's server again.
/// </summary>
public sealed class ReconnectGame
{
    public bool start;
    public bool fail;
}
