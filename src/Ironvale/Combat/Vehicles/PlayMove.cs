using Ironvale.Engine.Audio;

namespace Ironvale.Combat.Vehicles;

/// <summary>Lets a player drive a vehicle.</summary>
public sealed class PlayMove : Component
{
    /// <summary>Through which its driver hears the match.</summary>
    public AudioListener? audioListener { get; set; }
}
