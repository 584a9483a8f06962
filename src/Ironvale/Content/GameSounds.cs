using System.Reflection;
using Ironvale.Content.Sounds.Voices;
using Ironvale.Engine.Audio;

namespace Ironvale.Content;

/// <summary>All audio clips in static fields of the classes in "Content". The data files refer to them by name.</summary>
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

    /// <summary>Starts to make all clips in the background. The shortest ones come first, since music takes longest.</summary>
    public static void Prepare() => AudioClip.PrepareInTurn(
        ByName.Values.Concat(SoldierVoices.All.SelectMany(static voice => voice.All)).OrderBy(static clip => clip.Length));

    /// <summary>Returns the clip that a file names, or null for an empty name.</summary>
    public static AudioClip? Require(string file, string entry, string name) =>
        name.Length == 0 ? null
        : ByName.GetValueOrDefault(name) ?? throw ContentFile.Fail(file, entry, $"there is no sound \"{name}\".");
}
