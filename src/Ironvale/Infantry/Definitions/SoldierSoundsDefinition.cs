using Ironvale.Engine.Audio;

namespace Ironvale.Infantry;

/// <summary>One character's voice.</summary>
/// <param name="id">The name of the personality.</param>
public sealed record SoldierSoundsDefinition(string id)
{
    /// <summary>Of a soldier who has nothing to say.</summary>
    public static readonly SoldierSoundsDefinition Empty = new("");

    /// <summary>Nobody is left to shoot at. Soldiers keep it to themselves.</summary>
    public SoldierSoundDefinition[] Clear { get; init; } = [];

    /// <summary>Off they go.</summary>
    public SoldierSoundDefinition[] Gogo { get; init; } = [];

    /// <summary>Back on his feet.</summary>
    public SoldierSoundDefinition[] KeepingFire { get; init; } = [];

    public SoldierSoundDefinition[] Celebration { get; init; } = [];

    public SoldierSoundDefinition[] TakeDamage { get; init; } = [];
}

/// <param name="clip">What is heard.</param>
/// <param name="Weighting">How often, compared with the others.</param>
public readonly record struct SoldierSoundDefinition(AudioClip clip, int Weighting);
