namespace Ironvale.Match.Rules;

/// <summary>
/// What differs from mode to mode: when rounds begin and end, who scores and who wins, and what players are told. The match
/// manager calls the hooks, on the server unless noted.
/// </summary>
public class RulesProcessor : Component
{
    protected GameManager? m_gameManager { get; private set; }

    /// <summary>The match is decided.</summary>
    public bool MatchOver { get; protected set; }

    public virtual TankManager? winner => null;

    public virtual bool hasWinner => winner is not null;

    /// <summary>Asked every frame before a round.</summary>
    public virtual bool canStartGame => true;

    /// <summary>Asked every frame of a round.</summary>
    public virtual bool IsEndOfRound() => false;

    /// <summary>All players are there.</summary>
    public virtual void MatchStart() { }

    /// <summary>On every peer; on a host twice.</summary>
    public virtual void StartRound() { }

    /// <summary>Tanks may move.</summary>
    public virtual void RoundPlaying() { }

    public virtual void HandleRoundEnd() { }

    public virtual void MatchEnd() { }

    /// <summary>A lost mission goes on.</summary>
    public virtual void Continue() { }

    /// <summary>On every peer.</summary>
    public virtual void TankDies(TankManager tank, TankManager? byTank) { }

    public virtual void HandleSuicide(TankManager killer) { }

    public virtual void TankConnected(TankManager tank) { }

    /// <summary>On every peer, when the tank is no longer listed.</summary>
    public virtual void TankDisconnected(TankManager tank) { }

    /// <summary>On a client that is back in the match, for each tank that is its own again.</summary>
    public virtual void TankReconnected(TankManager tank) { }

    /// <summary>Markup that all players see when a round begins.</summary>
    public virtual string GetRoundMessage() => "";

    public virtual string GetRoundEndText() => "";

    public virtual string GetGameEndText() => "";
}
