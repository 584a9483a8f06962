using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

internal static class PictureFiles
{
    public static unsafe void Save(Picture picture, string path)
    {
        fixed (Rgba* pixels = picture.Pixels)
        {
            var image = new Image
            {
                Data = pixels,
                Width = picture.Width,
                Height = picture.Height,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            };
            if (!Raylib.ExportImage(image, path))
                throw new IOException(
                    $"The picture {path} couldn't be written: check that its folder can be written to and that its name "
                        + "ends in .png.");
        }
    }

    public static unsafe Picture Load(string path)
    {
        var image = Raylib.LoadImage(path);
        if (image.Width == 0)
            throw new IOException($"The picture {path} couldn't be read: check that it exists and is a PNG file.");
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var picture = new Picture(image.Width, image.Height);
        new ReadOnlySpan<Rgba>(image.Data, picture.Pixels.Length).CopyTo(picture.Pixels);
        Raylib.UnloadImage(image);
        return picture;
    }
}
