namespace Ironvale.Match;

/// <summary>
/// The payload of the event "EVT.GAME_RECONNECT": an attempt to reconnect starts or has failed. Without either flag it has
/// succeeded.
/// </summary>
public sealed class ReconnectGame
{
    public bool start;
    public bool fail;
}
