namespace Ironvale.Combat.Control;

/// <summary>The input of one player at this device.</summary>
/// <param name="NumPlayer">The player's number, from 1 on.</param>
public sealed record PlayerInput(int NumPlayer)
{
    /// <summary>The player's actions; null while the player can't use any input device.</summary>
    public PlayerActions? PlayerActions { get; set; }
}
