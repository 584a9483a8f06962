using Ironvale.Engine.Audio;

namespace Ironvale.Content.Sounds.Voices;

/// <summary>What one kind of character shouts on which occasion. Each list has at least one clip.</summary>
/// <param name="Name">The personality's.</param>
public sealed record SoldierVoice(string Name)
{
    /// <summary>Nobody is left to shoot at.</summary>
    public required IReadOnlyList<AudioClip> Clear { get; init; }

    /// <summary>Off they go.</summary>
    public required IReadOnlyList<AudioClip> Gogo { get; init; }

    /// <summary>Back on his feet, and angry.</summary>
    public required IReadOnlyList<AudioClip> KeepingFire { get; init; }

    public required IReadOnlyList<AudioClip> Celebration { get; init; }

    public required IReadOnlyList<AudioClip> TakeDamage { get; init; }

    public IEnumerable<AudioClip> All => [.. Clear, .. Gogo, .. KeepingFire, .. Celebration, .. TakeDamage];
}
