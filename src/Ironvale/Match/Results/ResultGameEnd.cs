namespace Ironvale.Match;

/// <summary>Goes with "EVT.GAME_END", after which this peer leaves the match.</summary>
public sealed class ResultGameEnd
{
    /// <summary>The player left before the end.</summary>
    public bool abandon;

    public int numPlayes;

    /// <summary>Whole seconds.</summary>
    public uint matchTime;

    public TankManager? winner;
}
