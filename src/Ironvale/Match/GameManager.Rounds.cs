namespace Ironvale.Match;

public sealed partial class GameManager
{
    public GameState state => throw new NotImplementedException();

    /// <summary>What follows a <see cref="GameState.TimedTransition"/>.</summary>
    public GameState nextState => throw new NotImplementedException();

    /// <summary>Seconds since the round began, or that the match took once it is over.</summary>
    public float matchTime => throw new NotImplementedException();
}
