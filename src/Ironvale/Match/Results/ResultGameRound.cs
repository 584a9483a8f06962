namespace Ironvale.Match;

/// <summary>Goes with "EVT.GAME_ROUND_END" and, once the match is decided, with "EVT.GAME_PRE_ROUND_END".</summary>
public sealed class ResultGameRound
{
    public int numPlayes;

    /// <summary>Whole seconds.</summary>
    public uint matchTime;

    public TankManager? winner;
}
