/*
 * Converts between a Picture and PNG data, on disk or in memory, by way of raylib's Image. Writing
 * lends raylib the pinned pixels without a copy, so that Image is valid only inside the fixed
 * block. Reading copies the pixels into a new Picture and frees raylib's memory. A failed Load
 * throws, while a failed Decode returns null.
 */
using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

internal static class PictureFiles
{
    public static unsafe void Save(Picture picture, string path)
    {
        fixed (Rgba* pixels = picture.Pixels)
        {
            if (!Raylib.ExportImage(ImageOf(picture, pixels), path))
                throw new IOException(
                    $"The picture {path} couldn't be written: check that its folder can be written to and that its name "
                        + "ends in .png.");
        }
    }

    public static unsafe byte[] Encode(Picture picture)
    {
        fixed (Rgba* pixels = picture.Pixels)
        fixed (byte* type = ".png\0"u8)
        {
            var size = 0;
            var data = Raylib.ExportImageToMemory(ImageOf(picture, pixels), (sbyte*)type, &size);
            // Copied before the release below, because raylib allocated this memory and the
            // garbage collector doesn't manage it.
            var png = new ReadOnlySpan<byte>(data, size).ToArray();
            Raylib.MemFree(data);
            return png;
        }
    }

    public static Picture Load(string path) => Take(Raylib.LoadImage(path))
        ?? throw new IOException($"The picture {path} couldn't be read: check that it exists and is a PNG file.");

    public static Picture? Decode(byte[] png) => Take(Raylib.LoadImageFromMemory(".png", png));

    private static unsafe Image ImageOf(Picture picture, Rgba* pixels) => new()
    {
        Data = pixels,
        Width = picture.Width,
        Height = picture.Height,
        Mipmaps = 1,
        Format = PixelFormat.UncompressedR8G8B8A8,
    };

    private static unsafe Picture? Take(Image image)
    {
        // raylib reports a failed load as an empty image, which holds nothing to unload.
        if (image.Width == 0)
            return null;
        // The copy below reads four bytes per pixel, so a greyscale image, for example, must be
        // converted first.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var picture = new Picture(image.Width, image.Height);
        new ReadOnlySpan<Rgba>(image.Data, picture.Pixels.Length).CopyTo(picture.Pixels);
        Raylib.UnloadImage(image);
        return picture;
    }
}
