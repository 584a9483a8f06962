namespace Ironvale.Engine.Multiplayer;

/// <summary>One of the players on a client's device.</summary>
/// <param name="Id">The player's number on the device, from 0.</param>
/// <param name="Object">The player's object.</param>
public sealed record NetPlayer(short Id, NetObject Object)
{
    /// <summary>Whether the object still exists.</summary>
    public bool IsValid => Object.IsAlive();
}
