using Ironvale.Engine.Audio;

namespace Ironvale.Match;

/// <summary>A map that can be played.</summary>
public sealed class SceneItemDetail
{
    /// <summary>Null for the usual music of matches.</summary>
    public AudioClip? levelMusic { get; init; }

    /// <summary>While a boss is near; null changes nothing.</summary>
    public AudioClip? bosMusic { get; init; }
}
