using Ironvale.Content.Catalogue;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Looks;

/// <summary>The stickers on armour. "Catalogue/stickers.json" says which ones players can own.</summary>
public static class Stickers
{
    private static readonly (string Name, Action<Painter> Paint) Wear = (GameConsts.k_DecalDurability, static painter => painter
        .Fill(Scratch));

    /// <summary>
    /// The pictures of all rank badges and stickers, and of scratches. Each cell is 100 pixels wide, including its margin.
    /// </summary>
    public static readonly TextureAtlas Atlas = new("stickers", 100, [.. RankBadges.All.Select(BadgeOf), .. Motifs.All, Wear]);

    /// <summary>The template of a sticker, which is projected onto a vehicle's model.</summary>
    public static readonly Template Template = new("Sticker", static sticker => sticker.Add(new Decal { Atlas = Atlas }));

    private static (string Name, Action<Painter> Paint) BadgeOf(Texture badge, int index) =>
        (UpgradeLibrary.GetPatentDecalName(index + 1), painter =>
            painter.Fill(at => badge.Picture[(int)(at.X * badge.Width), (int)(at.Y * badge.Height)]));

    private static Color Scratch(Vector2 at)
    {
        var rough = MathF.Sin(at.X * 31 + 3 * MathF.Sin(at.Y * 17)) * MathF.Sin(at.Y * 27 + 2 * MathF.Sin(at.X * 23));
        return Color.FromRgb(0x5A4030).WithAlpha(Math.Clamp(rough * 2 - 0.6f, 0, 1));
    }
}
