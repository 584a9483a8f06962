using SkiaSharp;

namespace Ironvale.Engine.Graphics;

/// <summary>
/// Reads pictures from strangers, such as those of web pages: PNG, JPEG, GIF and WebP. Their size is checked before any memory
/// is taken for them, and large ones are made smaller.
/// </summary>
public static class PictureReader
{
    private const int MostPixels = 24_000_000;
    private const int MostSide = 1024;

    /// <summary>The picture, or null if the bytes are none or it is too large. Works on any thread.</summary>
    public static unsafe Picture? Read(byte[] content)
    {
        using var data = SKData.CreateCopy(content);
        using var codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height is 0 or > MostPixels)
            return null;
        using var whole = SKBitmap.Decode(codec, Picture.FormatOf(codec.Info.Width, codec.Info.Height));
        if (whole is null)
            return null;
        var scale = Math.Min(1, MostSide / (float)Math.Max(whole.Width, whole.Height));
        var picture = new Picture(Math.Max(1, (int)(whole.Width * scale)), Math.Max(1, (int)(whole.Height * scale)));
        fixed (Rgba* pixels = picture.Pixels)
        {
            using var target = new SKPixmap(Picture.FormatOf(picture.Width, picture.Height), (nint)pixels);
            return whole.PeekPixels().ScalePixels(target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear))
                ? picture
                : null;
        }
    }
}
