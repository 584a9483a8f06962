using SkiaSharp;

namespace Ironvale.Engine.Graphics;

/// <summary>An image in memory; its pixels are stored row by row from the top left.</summary>
public sealed class Picture(int width, int height)
{
    public int Width { get; } = width;

    public int Height { get; } = height;

    public Rgba[] Pixels { get; } = new Rgba[width * height];

    public ref Rgba this[int x, int y] => ref Pixels[y * Width + x];

    /// <summary>Writes a PNG file, and creates its folder. Works without a window.</summary>
    public void Save(string path)
    {
        var full = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllBytes(full, ToPng());
    }

    /// <summary>Reads a picture file of the game. Works without a window.</summary>
    public static unsafe Picture Load(string path)
    {
        using var codec = SKCodec.Create(path)
            ?? throw new IOException($"The picture {path} couldn't be read: check that it exists and is a PNG file.");
        var picture = new Picture(codec.Info.Width, codec.Info.Height);
        fixed (Rgba* pixels = picture.Pixels)
            codec.GetPixels(FormatOf(picture.Width, picture.Height), (nint)pixels);
        return picture;
    }

    /// <summary>The content of a PNG file with this picture. Works without a window.</summary>
    public unsafe byte[] ToPng()
    {
        fixed (Rgba* pixels = Pixels)
        {
            using var mine = new SKPixmap(FormatOf(Width, Height), (nint)pixels);
            using var png = mine.Encode(SKEncodedImageFormat.Png, quality: 100)!;
            return png.ToArray();
        }
    }

    internal static SKImageInfo FormatOf(int width, int height) =>
        new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>The picture at half its size; each pixel is the mean of four.</summary>
    public Picture Halved()
    {
        var half = new Picture(Math.Max(1, Width / 2), Math.Max(1, Height / 2));
        for (var y = 0; y < half.Height; y++)
        {
            for (var x = 0; x < half.Width; x++)
                half[x, y] = Mean(x * 2, y * 2);
        }
        return half;
    }

    private Rgba Mean(int x, int y)
    {
        var right = Math.Min(x + 1, Width - 1);
        var below = Math.Min(y + 1, Height - 1);
        Rgba a = this[x, y], b = this[right, y], c = this[x, below], d = this[right, below];
        return new Rgba(
            (byte)((a.R + b.R + c.R + d.R) / 4), (byte)((a.G + b.G + c.G + d.G) / 4),
            (byte)((a.B + b.B + c.B + d.B) / 4), (byte)((a.A + b.A + c.A + d.A) / 4));
    }
}
