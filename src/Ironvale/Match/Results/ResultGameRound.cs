namespace Ironvale.Match;

/// <summary>What the game reports when a round ends.</summary>
public sealed class ResultGameRound
{
    public int numPlayes;

    /// <summary>The duration in whole seconds.</summary>
    public uint matchTime;

    public TankManager? winner;
}
