namespace Ironvale.Match;

/// <summary>The payload of the event "EVT.GAME_END".</summary>
public sealed class ResultGameEnd
{
    public bool abandon;

    public int numPlayes;

    /// <summary>The duration of the match in whole seconds.</summary>
    public uint matchTime;

    public TankManager? winner;
}
