using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

internal static class PictureFiles
{
    public static unsafe void Save(Picture picture, string path)
    {
        fixed (Rgba* pixels = picture.Pixels)
        {
            var image = new Image { Data = pixels, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            if (!Raylib.ExportImage(image, path))
                throw new IOException($"The picture {path} couldn't be written: check that its folder can be written to and that its name ends in .png.");
        }
    }
}
