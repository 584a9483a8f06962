using System.Text.Json.Serialization;

namespace Ironvale.Profile.Catalogue;

/// <summary>A camouflage: a pattern of the atlas and the four paints that fill it.</summary>
public sealed record SkinComo
{
    /// <summary>Counts the patterns of <see cref="SkinList"/> from 1 on.</summary>
    public byte camoIndex { get; init; }

    [JsonIgnore] public Color camoBlackTint { get; init; }
    [JsonIgnore] public Color camoRedTint { get; init; }
    [JsonIgnore] public Color camoGreenTint { get; init; }
    [JsonIgnore] public Color camoBlueTint { get; init; }

    /// <summary>The one colour that its paints make from afar.</summary>
    [JsonIgnore]
    public Color Mixed => Color.Lerp(
        Color.Lerp(camoBlackTint, camoRedTint, 0.5f), Color.Lerp(camoGreenTint, camoBlueTint, 0.5f), 0.5f);

    /// <summary>Where the pattern lies in the atlas; all zero before anybody has looked.</summary>
    [JsonIgnore] public Rect camoPatternMap { get; init; }

    [JsonIgnore] public string name { get; init; } = "";
}
