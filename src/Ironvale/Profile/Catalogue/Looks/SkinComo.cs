using System.Text.Json.Serialization;

namespace Ironvale.Profile.Catalogue;

/// <summary>A camouflage: a pattern, and the four colours that fill it. All patterns are in one texture, the atlas.</summary>
public sealed record SkinComo
{
    /// <summary>The number of the pattern in <see cref="SkinList"/>, from 1 on; 0 means no camouflage.</summary>
    public byte camoIndex { get; init; }

    [JsonIgnore] public Color camoBlackTint { get; init; }
    [JsonIgnore] public Color camoRedTint { get; init; }
    [JsonIgnore] public Color camoGreenTint { get; init; }
    [JsonIgnore] public Color camoBlueTint { get; init; }

    /// <summary>The average of the four colours, as the camouflage looks from far away.</summary>
    [JsonIgnore]
    public Color Mixed => Color.Lerp(
        Color.Lerp(camoBlackTint, camoRedTint, 0.5f), Color.Lerp(camoGreenTint, camoBlueTint, 0.5f), 0.5f);

    /// <summary>The pattern's region in the atlas; all zero until it was looked up.</summary>
    [JsonIgnore] public Rect camoPatternMap { get; init; }

    [JsonIgnore] public string name { get; init; } = "";
}
