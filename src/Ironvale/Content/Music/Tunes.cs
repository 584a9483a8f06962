using Ironvale.Engine.Audio;

namespace Ironvale.Content.Music;

/// <summary>The music of maps, by the names that their files use.</summary>
public static class Tunes
{
    private static readonly Dictionary<string, AudioClip> ByName = [];

    /// <summary>The tune that a file names; null for an empty name.</summary>
    public static AudioClip? Require(string file, string entry, string name) =>
        name.Length == 0 ? null
        : ByName.GetValueOrDefault(name) ?? throw ContentFile.Fail(file, entry, $"there is no tune \"{name}\".");
}
