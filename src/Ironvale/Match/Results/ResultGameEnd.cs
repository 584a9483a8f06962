namespace Ironvale.Match;

/// <summary>The payload of the event "EVT.GAME_END", after which this device leaves the match.</summary>
public sealed class ResultGameEnd
{
    /// <summary>Whether the player left before the end.</summary>
    public bool abandon;

    public int numPlayes;

    /// <summary><see cref="GameManager.matchTime"/> in whole seconds.</summary>
    public uint matchTime;

    public TankManager? winner;
}
