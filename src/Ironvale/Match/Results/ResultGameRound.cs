namespace Ironvale.Match;

/// <summary>The payload of the event "EVT.GAME_ROUND_END" and, once the match is decided, of "EVT.GAME_PRE_ROUND_END".</summary>
public sealed class ResultGameRound
{
    public int numPlayes;

    /// <summary><see cref="GameManager.matchTime"/> in whole seconds.</summary>
    public uint matchTime;

    public TankManager? winner;
}
