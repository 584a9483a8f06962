using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

public sealed partial class SkinItem
{
    private const int k_size = 128;

    /// <summary>A picture of painted armour, as it looks in plain white light from straight ahead.</summary>
    /// <param name="pSkinList">Has the patterns.</param>
    /// <param name="pZoomIn">How much nearer to look than the whole pattern.</param>
    public Texture CreatePreview(SkinList pSkinList, float pZoomIn)
    {
        var paints = Locate(pSkinList);
        var part = paints.camoPatternMap.ScaleMapUV(pZoomIn);
        return new Texture($"paint {itemName}", k_size, k_size, painter =>
        {
            if (pSkinList.m_CamoAtlas?.Texture.Picture is not { } patterns)
                return;
            painter.Fill(at =>
            {
                var x = (int)((part.X + at.X * part.Width) * patterns.Width);
                var y = (int)((part.Y + at.Y * part.Height) * patterns.Height);
                return Mix(paints, patterns[x, y]);
            });
        });
    }

    /// <summary>Patterns are painted by numbers: black, red, green and blue each stand for a paint.</summary>
    private static Color Mix(SkinComo paints, Color pattern)
    {
        var mixed = Color.Lerp(paints.camoBlackTint, paints.camoRedTint, pattern.R);
        mixed = Color.Lerp(mixed, paints.camoGreenTint, pattern.G);
        return Color.Lerp(mixed, paints.camoBlueTint, pattern.B).WithAlpha(1);
    }
}
