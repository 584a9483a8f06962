namespace Ironvale.Match;

/// <summary>Goes with "EVT.GAME_RECONNECT": an attempt begins, has failed, or with neither flag has succeeded.</summary>
public sealed class ReconnectGame
{
    public bool start;
    public bool fail;
}
