namespace Ironvale.Combat.Control;

/// <summary>One of the players at this device.</summary>
/// <param name="NumPlayer">From 1 on.</param>
public sealed record PlayerInput(int NumPlayer)
{
    /// <summary>Null while the player has no input device.</summary>
    public PlayerActions? PlayerActions { get; set; }
}
