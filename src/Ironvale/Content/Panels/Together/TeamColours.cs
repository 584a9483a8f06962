namespace Ironvale.Content.Panels.Together;

/// <summary>The colours of players' icons during the search for a match. With more than six players, they repeat.</summary>
internal static class TeamColours
{
    public static readonly Color[] All =
    [
        Color.FromRgb(0xE5483A),
        Color.FromRgb(0xF2C230),
        Color.FromRgb(0x5DB64A),
        Color.FromRgb(0x35C3D6),
        Color.FromRgb(0x3F7BE0),
        Color.FromRgb(0xD94FB5),
    ];
}
