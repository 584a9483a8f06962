using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

public sealed partial class SkinItem
{
    private const int k_size = 128;

    /// <summary>Paints the picture of this paint scheme for the garage: its pattern in its colours.</summary>
    /// <param name="pSkinList">The list that has the patterns.</param>
    /// <param name="pZoomIn">The magnification; 1 shows the whole pattern.</param>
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

    /// <summary>Replaces the pattern's black, red, green and blue by the four colours of the paint scheme.</summary>
    private static Color Mix(SkinComo paints, Color pattern)
    {
        var mixed = Color.Lerp(paints.camoBlackTint, paints.camoRedTint, pattern.R);
        mixed = Color.Lerp(mixed, paints.camoGreenTint, pattern.G);
        return Color.Lerp(mixed, paints.camoBlueTint, pattern.B).WithAlpha(1);
    }
}
