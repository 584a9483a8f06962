using System.Reflection;
using Ironvale.Content.Sounds.Voices;
using Ironvale.Engine.Audio;

namespace Ironvale.Content;

/// <summary>All clips that classes of this folder keep in static fields, for files that name them.</summary>
public static class GameSounds
{
    private static readonly Dictionary<string, AudioClip> ByName = typeof(GameSounds).Assembly.GetTypes()
        .Where(static type => type.Namespace?.StartsWith(typeof(GameSounds).Namespace!, StringComparison.Ordinal) == true
            && !type.ContainsGenericParameters)
        .SelectMany(static type =>
            type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(static field => field.FieldType == typeof(AudioClip))
        .Select(static field => (AudioClip)field.GetValue(null)!)
        .ToDictionary(static clip => clip.Name);

    /// <summary>Makes all of them while the player looks at the menu; the shortest first, since music takes longest.</summary>
    public static void Prepare() => AudioClip.PrepareInTurn(
        ByName.Values.Concat(SoldierVoices.All.SelectMany(static voice => voice.All)).OrderBy(static clip => clip.Length));

    /// <summary>The clip that a file names; null for an empty name.</summary>
    public static AudioClip? Require(string file, string entry, string name) =>
        name.Length == 0 ? null
        : ByName.GetValueOrDefault(name) ?? throw ContentFile.Fail(file, entry, $"there is no sound \"{name}\".");
}
