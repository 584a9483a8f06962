using Ironvale.Engine.Audio;

namespace Ironvale.Infantry;

/// <summary>The sounds of one soldier's voice.</summary>
/// <param name="id">The name of the voice.</param>
public sealed record SoldierSoundsDefinition(string id)
{
    /// <summary>The voice of a soldier that says nothing.</summary>
    public static readonly SoldierSoundsDefinition Empty = new("");

    /// <summary>Reports that no enemy is left. A fixed name that nothing uses.</summary>
    public SoldierSoundDefinition[] Clear { get; init; } = [];

    /// <summary>Shouted when soldiers join the battle or are alerted, and sometimes when one stands again after a fall.</summary>
    public SoldierSoundDefinition[] Gogo { get; init; } = [];

    /// <summary>Sometimes shouted when the soldier stands again after a fall.</summary>
    public SoldierSoundDefinition[] KeepingFire { get; init; } = [];

    public SoldierSoundDefinition[] Celebration { get; init; } = [];

    public SoldierSoundDefinition[] TakeDamage { get; init; } = [];
}

/// <param name="clip">The sound.</param>
/// <param name="Weighting">How often the sound is chosen, relative to the others.</param>
public readonly record struct SoldierSoundDefinition(AudioClip clip, int Weighting);
