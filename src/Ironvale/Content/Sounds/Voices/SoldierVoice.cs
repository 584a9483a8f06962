using Ironvale.Engine.Audio;

namespace Ironvale.Content.Sounds.Voices;

/// <summary>The shouts of one kind of character on different occasions. Each list has at least one clip.</summary>
/// <param name="Name">The name by which "Soldiers/soldiers.json" refers to the voice.</param>
public sealed record SoldierVoice(string Name)
{
    /// <summary>Shouts for when no enemy is left. A fixed name: the game plays none of them.</summary>
    public required IReadOnlyList<AudioClip> Clear { get; init; }

    /// <summary>
    /// Shouts of soldiers who have just appeared or are alerted, and sometimes of one who stands up again after a fall.
    /// </summary>
    public required IReadOnlyList<AudioClip> Gogo { get; init; }

    /// <summary>Other shouts of a soldier who stands up again after a fall.</summary>
    public required IReadOnlyList<AudioClip> KeepingFire { get; init; }

    public required IReadOnlyList<AudioClip> Celebration { get; init; }

    public required IReadOnlyList<AudioClip> TakeDamage { get; init; }

    public IEnumerable<AudioClip> All => [.. Clear, .. Gogo, .. KeepingFire, .. Celebration, .. TakeDamage];
}
