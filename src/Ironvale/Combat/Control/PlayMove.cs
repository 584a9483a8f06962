#pragma warning disable CS0067
using Ironvale.Engine.Audio;
using Ironvale.Net;

namespace Ironvale.Combat.Control;

/// <summary>Lets a player of this device drive a vehicle. On other peers it does nothing.</summary>
public sealed partial class PlayMove : KvoNetworkBehaviour
{
    /// <summary>Raised when a vehicle has become a player's of this device.</summary>
    public event Action<PlayMove>? EventOnStartLocalPlayer;

    /// <summary>Through which its driver hears the match.</summary>
    public AudioListener? audioListener { get; set; }

    /// <summary>Whether the player's input moves the vehicle now.</summary>
    [NotAuthored] public bool enableMoviment { get; set; }

    /// <summary>Whether a tap on the ground aims and fires by itself.</summary>
    [NotAuthored] public bool enableAutoFire { get; set; }

    public PlayerInput? playerInput { get; private set; }

    /// <summary>Game time at which the player last did something.</summary>
    public float lastInputState { get; private set; }

    /// <summary>Gives the vehicle what its player has bought for it: once, or again with force.</summary>
    public void applyUpgrades(bool pForce) => throw new NotImplementedException();

    /// <summary>For a new life.</summary>
    public void SetDefaults() => throw new NotImplementedException();
}
