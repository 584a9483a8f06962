namespace Ironvale.Engine.Multiplayer;

/// <summary>One of the players who sit at a client's device.</summary>
/// <param name="Id">Their number there, from 0.</param>
/// <param name="Object">The object that is theirs.</param>
public sealed record NetPlayer(short Id, NetObject Object)
{
    /// <summary>False once the object is gone.</summary>
    public bool IsValid => Object.IsAlive();
}
