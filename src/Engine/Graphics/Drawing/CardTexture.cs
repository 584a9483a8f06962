/*
 * Uploads a texture's picture and hands out its number for drawing. IdOf is the way in: it reuses
 * the copy kept in OnCard, or disposes of it and uploads a new one when the decision about halving
 * has changed. Render textures go to CardTarget instead, because cameras fill them on the graphics
 * card.
 */
using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>A copy of a <see cref="Texture"/> on the graphics card.</summary>
internal sealed class CardTexture : CardResource
{
    private readonly uint id;
    private readonly bool isHalved;

    private unsafe CardTexture(Texture texture)
    {
        var picture = texture.Picture;
        isHalved = IsToBeHalved(texture);
        if (isHalved)
            picture = picture.Halved();
        fixed (Rgba* pixels = picture.Pixels)
            id = Rlgl.LoadTexture(pixels, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        var handle = new Texture2D
        {
            Id = id,
            Width = picture.Width,
            Height = picture.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.SetTextureWrap(handle, texture.Repeats ? TextureWrap.Repeat : TextureWrap.Clamp);
        if (!texture.IsSmooth)
            return;
        // The mipmaps must exist before the filter is set: trilinear filtering blends between
        // them, and this call updates their count in the handle.
        Raylib.GenTextureMipmaps(ref handle);
        Raylib.SetTextureFilter(handle, TextureFilter.Trilinear);
    }

    /// <summary>The texture's number on the graphics card. The texture is uploaded first if necessary.</summary>
    public static uint IdOf(Texture texture)
    {
        if (texture is RenderTexture rendered)
            return CardTarget.Of(rendered).TextureId;
        if (texture.OnCard is CardTexture known && known.isHalved == IsToBeHalved(texture))
            return known.id;
        texture.OnCard?.Dispose();
        var sent = new CardTexture(texture);
        texture.OnCard = sent;
        return sent.id;
    }

    /// <summary>
    /// The smaller side decides: 256 x 64 is halved, 256 x 32 keeps its size.
    /// </summary>
    private static bool IsToBeHalved(Texture texture) => Quality.HalvesTextures && Math.Min(texture.Width, texture.Height) >= 64;

    protected override void Free() => Rlgl.UnloadTexture(id);
}
